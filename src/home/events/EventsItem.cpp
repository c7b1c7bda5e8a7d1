#include "home/events/EventsItem.h"

#include "content/ResourceSubstitutionManager.h"
#include "core/ILUtil.h"
#include "core/TimeUtil.h"
#include "core/UIGray.h"
#include "core/ViewMgr.h"
#include "data/EventsDay.h"
#include "data/EventsRemoteConfig.h"
#include "data/GameConfig.h"
#include "engine/text/Label.h"
#include "engine/text/LocalizedLabel.h"
#include "engine/types/Format.h"
#include "engine/types/Type.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "home/popups/NewEventsPopupWindows.h"
#include "level/PopupWindowsMgr.h"
#include "modes/OpenLevel.h"
#include "modes/events/EventsBox.h"
#include "modes/events/EventsEntrance.h"
#include "modes/events/EventsLevelsDataMgr.h"
#include "modes/events/EventsTipView.h"
#include "services/Analytics.h"

namespace vistoro {

void EventsItem::Describe(engine::Type<EventsItem>& type)
{
    type.Base<engine::Component>();
    type.Field("_imgBg", &EventsItem::_imgBg);
    type.Field("_objRotate", &EventsItem::_objRotate);
    type.Field("tipBtn", &EventsItem::tipBtn);
    type.Field("playBtn", &EventsItem::playBtn);
    type.Field("boxes", &EventsItem::boxes);
    type.Field("countDownText", &EventsItem::countDownText);
    type.Field("copywriting", &EventsItem::copywriting);
}

void EventsItem::OnCreate()
{
    tipBtn->onClick.Add({ this, [] { ViewMgr::Instance()->ShowView<EventsTipView>(); } });
    playBtn->onClick.Add({ this, &EventsItem::OnPlay });
}

void EventsItem::Show()
{
    engine::LocalizedLabel::Write(copywriting, [] {
        const int count = GameConfig::GetConfig<EventsRemoteConfig>()->number_of_events_levels;
        return engine::FormatLoaded(
            ILUtil::Translate("events_copywriting"), engine::Format("<color=#5f50ac><b>{0}</b></color>", count));
    });
    EventsLevelsDataMgr& events = EventsLevelsDataMgr::Instance();
    const bool isReady = events.Initialized();
    _objRotate->SetActive(!isReady);
    playBtn->SetInteractable(isReady);
    const engine::Action ready { this, &EventsItem::OnLoaded };
    events.OnInitialized.Remove(ready);
    if (isReady) {
        OnReady();
    } else {
        UIGray::SetUIGray(_imgBg);
        events.OnInitialized.Add(ready);
    }
}

/// The home screen has offered its popups already, without today's events, which weren't known yet.
void EventsItem::OnLoaded()
{
    OnReady();
    const auto events = ResourceSubstitutionManager::Instance().GetEventsAsset();
    if (events && events->IsAvailable()) {
        PopupWindowsMgr::Instance()->TryShowView<NewEventsPopupWindows>();
    }
}

void EventsItem::OnReady()
{
    UIGray::Recovery(_imgBg);
    _objRotate->SetActive(false);
    playBtn->SetInteractable(true);
    RefreshBoxState();
    CacheCurDayMapAsset();
}

/// When the last file of today has arrived, the player may be invited.
void EventsItem::CacheCurDayMapAsset()
{
    if (const auto events = ResourceSubstitutionManager::Instance().GetEventsAsset()) {
        events->SetAssetSaveCompleteAction(
            { this, [] { PopupWindowsMgr::Instance()->TryShowView<NewEventsPopupWindows>(); } });
    }
}

void EventsItem::RefreshBoxState()
{
    const EventsTodayLevelsData* today = EventsLevelsDataMgr::Instance().GetTodayLevelsData();
    const int open = today ? today->TheLargestStar : 0;
    for (const engine::Ref<EventsBox>& box : boxes) {
        box->SetBoxState(open);
    }
}

void EventsItem::OnUpdate()
{
    const std::int64_t left = EventsDay::SecondsLeft();
    if (std::exchange(shownSeconds, left) == left) {
        return;
    }
    countDownText->SetText(TimeUtil::Countdown(left));
    const engine::DateTime today = EventsDay::Today();
    if (std::exchange(shownDay, today) != today && EventsLevelsDataMgr::Instance().Initialized()) {
        RefreshBoxState(); // another day, whose chests are closed
    }
}

void EventsItem::OnPlay()
{
    if (const auto today = EventsEntrance()) {
        Analytics::SelectContent(today->Place());
        OpenLevel(today, { .opening = &NewEventsPopupWindowsData::SetOpened });
    }
}

} // namespace vistoro
