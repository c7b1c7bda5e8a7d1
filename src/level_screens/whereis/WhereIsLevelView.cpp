#include "level_screens/whereis/WhereIsLevelView.h"

#include "core/EventMgr.h"
#include "core/ILUtil.h"
#include "core/ViewAttribute.h"
#include "core/ViewMgr.h"
#include "engine/types/Type.h"
#include "level/LevelEvents.h"
#include "level/LevelManager.h"
#include "level/whereis/WhereIsLevelAndUI.h"
#include "level_screens/LevelEndBackView.h"
#include "level_screens/whereis/WhereIsSucceedView.h"

namespace vistoro {

void WhereIsLevelView::Describe(engine::Type<WhereIsLevelView>& type)
{
    type.Base<PictureLevelView>();
    type.Attribute(ViewAttribute("Views/WhereIsView"));
}

MapLevelWhereIs& WhereIsLevelView::Level() const
{
    return *dynamic_cast<WhereIsLevelAndUI&>(*Shell()).MapLevel();
}

void WhereIsLevelView::OnShow(const ViewDatas& datas)
{
    PictureLevelView::OnShow(datas);
    EventMgr::Instance().AddListener<WhereIsPassEvent>({ this, &WhereIsLevelView::OnPass });
    EventMgr::Instance().Raise(PropBarShowPropTypeEvent(PropType::MagnifiersProp, false));
    LevelManager::Instance()->TryStartPropertyHintTime();
}

void WhereIsLevelView::OnClose()
{
    PictureLevelView::OnClose();
    EventMgr::Instance().RemoveListener<WhereIsPassEvent>({ this, &WhereIsLevelView::OnPass });
}

std::string WhereIsLevelView::Title() const
{
    return ILUtil::Translate("tobble_title");
}

void WhereIsLevelView::InstanceItems()
{
    ShowBar({ Level().FindPeopleName() });
    RefreshDataAtNext();
}

void WhereIsLevelView::RefreshDataAtNext()
{
    for (const Entry& entry : Bar()->GetItemList()) {
        entry->SetLook({ Level().ResidueTreasureCount() });
    }
}

void WhereIsLevelView::SetCompletemapText()
{
    ShowProgress(Level().TreasureFindCount(), Level().AreaCount());
}

void WhereIsLevelView::RefreshItems(const std::string& name, const engine::Vector2& place, engine::Action success, bool)
{
    const Entry entry = Bar()->GetTreasureItemsUI(name);
    if (!entry) {
        success();
        return;
    }
    FlyToEntry(entry, place, { this, [this, entry, success = std::move(success)] {
                                  RefreshDataAtNext();
                                  entry->DoScaleAnimation();
                                  success();
                              } });
}

void WhereIsLevelView::OnPass(const WhereIsPassEvent&)
{
    ViewMgr::Instance()->ShowView<LevelEndBackView>();
    ViewMgr::Instance()->ShowView<WhereIsSucceedView>();
}

} // namespace vistoro
