#include "progression/quests/ContinuousTaskGuide.h"

#include "core/EventMgr.h"
#include "core/ILUtil.h"
#include "core/ViewAttribute.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "engine/ui/RectTransform.h"
#include "progression/quests/QuestEvents.h"

namespace vistoro {

using engine::RectTransform;
using engine::Ref;

namespace {

constexpr double ReadingTime = 1; // seconds

} // namespace

void ContinuousTaskGuide::Describe(engine::Type<ContinuousTaskGuide>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/NewView/ContinuousTask/ContinuousTaskGuide"));
    type.Field("arrow", &ContinuousTaskGuide::arrow);
    type.Field("text", &ContinuousTaskGuide::text);
    type.Field("continueText", &ContinuousTaskGuide::continueText);
    type.Operation("OnTap", &ContinuousTaskGuide::OnTap);
}

void ContinuousTaskGuide::OnShow(const ViewDatas& datas)
{
    ViewBase::OnShow(datas);
    EventMgr::Instance().Raise(SetContinuousTaskViewUIBgIsTop(true));
    const bool isAboutBoth = datas.Get<bool>(2);
    EventMgr::Instance().Raise(SetLevelQuestUIIsTop(isAboutBoth));
    arrow->SetActive(!isAboutBoth); // the time quest's widget is in its place
    widget = datas.Get<Ref<RectTransform>>(0);
    PointAtWidget();
    pages = datas.Get<std::vector<std::string>>(1);
    StartRoutine(ShowPage());
    AddCloseAction([] { // not before the dark has gone: it would lie over the widgets for a moment
        EventMgr::Instance().Raise(SetContinuousTaskViewUIBgIsTop(false));
        EventMgr::Instance().Raise(SetLevelQuestUIIsTop(false));
    });
}

void ContinuousTaskGuide::PointAtWidget()
{
    if (widget) {
        const engine::Rect area = widget->GetRect();
        arrow->GetTransform().SetPosition(widget->ToWorld({ area.Center().x, area.y }));
    }
}

engine::Task<> ContinuousTaskGuide::ShowPage()
{
    text->SetText(ILUtil::Translate(pages.at(page)));
    continueText->SetActive(false);
    isRead = false;
    co_await engine::Seconds(ReadingTime);
    continueText->SetActive(true);
    isRead = true;
}

void ContinuousTaskGuide::OnTap()
{
    if (!isRead) {
        return;
    }
    if (++page < pages.size()) {
        StartRoutine(ShowPage());
    } else {
        CloseSelf();
    }
}

} // namespace vistoro
