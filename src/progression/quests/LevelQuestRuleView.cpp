#include "progression/quests/LevelQuestRuleView.h"

#include "core/ViewAttribute.h"
#include "engine/types/Type.h"
#include "progression/quests/LevelQuestRuleViewTab.h"

namespace vistoro {

void LevelQuestRuleView::Describe(engine::Type<LevelQuestRuleView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/LevelQuestView/LevelQuestRuleView"));
    type.Field("rewards", &LevelQuestRuleView::rewards);
}

void LevelQuestRuleView::OnShow(const ViewDatas& datas)
{
    ViewBase::OnShow(datas);
    rewards->Show(datas.Get<int>(0));
}

void LevelQuestQuitTipView::Describe(engine::Type<LevelQuestQuitTipView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/LevelQuestView/LevelQuestQuitTipView"));
    type.Field("rewards", &LevelQuestQuitTipView::rewards);
    type.Operation("Leave", &LevelQuestQuitTipView::Leave);
}

void LevelQuestQuitTipView::OnShow(const ViewDatas& datas)
{
    ViewBase::OnShow(datas);
    rewards->Show(datas.Get<int>(0));
    leave = datas.Get<engine::Action>(1);
}

void LevelQuestQuitTipView::Leave()
{
    CloseSelf();
    leave();
}

} // namespace vistoro
