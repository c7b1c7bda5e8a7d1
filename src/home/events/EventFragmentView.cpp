#include "home/events/EventFragmentView.h"

#include "core/CoreEvents.h"
#include "core/EventMgr.h"
#include "core/ILUtil.h"
#include "core/TextTools.h"
#include "core/TipView.h"
#include "data/AllConfigManager.h"
#include "data/EventsRemoteConfig.h"
#include "data/GameConfig.h"
#include "data/GameGlobalData.h"
#include "data/PlayerDataMgr.h"
#include "data/WhereIsRemoteConfig.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "engine/ui/Button.h"
#include "home/BackgroundView.h"
#include "home/events/EventsItem.h"
#include "home/events/WhereIsItemView.h"
#include "modes/MainLevel.h"
#include "modes/MapEntrances.h"
#include "modes/OpenLevel.h"
#include "modes/events/EventsLevelsDataMgr.h"

namespace vistoro {

void EventFragmentView::Describe(engine::Type<EventFragmentView>& type)
{
    type.Base<ViewFragment>();
    type.Field("notUnlockedObj", &EventFragmentView::notUnlockedObj);
    type.Field("unlockedObj", &EventFragmentView::unlockedObj);
    type.Field("notUnlockCopywriting", &EventFragmentView::notUnlockCopywriting);
    type.Field("playButton", &EventFragmentView::playButton);
    type.Field("eventsItem", &EventFragmentView::eventsItem);
    type.Field("whereIsItemView", &EventFragmentView::whereIsItemView);
}

void EventFragmentView::OnInitView(const engine::Ref<ViewBase>& parent)
{
    ViewFragment::OnInitView(parent);
    playButton->onClick.Add({ this, &EventFragmentView::PlayNextMap });
    EventMgr::Instance().AddListener<EventRestoreProgress>({ this, [this](const auto&) { RefreshView(); } });
}

void EventFragmentView::OnShow()
{
    ViewFragment::OnShow();
    GameGlobalData::Instance().SeeEvent();
    RefreshView();
}

void EventFragmentView::OnClose()
{
    ViewFragment::OnClose();
    whereIsItemView->Close();
}

void EventFragmentView::RefreshView()
{
    UnlockCheck();
    const bool areEventsOpen = GameGlobalData::LocalData().IsUnlockedEvents();
    const bool isWhereIsOpen = GameConfig::GetConfig<WhereIsRemoteConfig>()->WhereIsOpen();
    unlockedObj->SetActive(areEventsOpen || isWhereIsOpen);
    notUnlockedObj->SetActive(!unlockedObj->IsActive());
    notUnlockCopywriting->SetText(WhatUnlocks());
    eventsItem->GetObject().SetActive(areEventsOpen);
    if (areEventsOpen) {
        eventsItem->Show();
    }
    whereIsItemView->GetObject().SetActive(isWhereIsOpen);
    if (isWhereIsOpen) {
        whereIsItemView->Show();
    }
}

void EventFragmentView::UnlockCheck()
{
    const int needed = GameConfig::GetConfig<EventsRemoteConfig>()->number_of_levels_required_to_unlock_the_events;
    LocalData& local = GameGlobalData::LocalData();
    if (!local.IsUnlockedEvents() && PlayerDataMgr::Instance().playerData->GetPlayerUnlockLevel() >= needed) {
        local.SetIsUnlockedEvents(true);
    }
    if (local.IsUnlockedEvents()) {
        EventsLevelsDataMgr::Instance().Initialize();
    }
}

void EventFragmentView::PlayNextMap()
{
    const int next = PlayerDataMgr::Instance().playerData->GetMainLevel();
    const std::string map = GameGlobalData::Instance().GetViewMapID(EMainType::Free, next);
    const auto level = MainLevel::GetMainLevel(map, EMainType::Free);
    if (!level || !level->IsUnLock()) { // all that are open were passed
        TipUtil::ShowTip(ILUtil::Translate("home.comingSoon"));
        return;
    }
    OpenLevel(FinditEntrance(*level), { .opening = [map] { BackgroundView::ReturnTo(map); } });
}

/// The sentence that names the map to pass.
std::string EventFragmentView::WhatUnlocks()
{
    const int needed = GameConfig::GetConfig<EventsRemoteConfig>()->number_of_levels_required_to_unlock_the_events;
    const std::string map = GameGlobalData::Instance().GetViewMapID(EMainType::Free, needed - 1);
    const auto maps = AllConfigManager::NormalConfige();
    if (map.empty() || maps == nullptr) { // more maps are needed than there are
        return ILUtil::Translate("home.comingSoon");
    }
    const std::string name = maps->GetLevelNameText(map);
    return Replace(ILUtil::Translate("events_not_unlock_copywriting"), "{map id}", name);
}

} // namespace vistoro
