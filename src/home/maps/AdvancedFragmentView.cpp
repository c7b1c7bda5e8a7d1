#include "home/maps/AdvancedFragmentView.h"

#include "core/CoreEvents.h"
#include "core/CoroutineTools.h"
#include "core/EventMgr.h"
#include "data/AdvancedMapRemoteConfig.h"
#include "data/GameConfig.h"
#include "data/MainMapListViewManager.h"
#include "engine/types/Type.h"
#include "home/HomeEvents.h"
#include "home/maps/MapListView.h"

#include <utility>

namespace vistoro {

void AdvancedFragmentView::Describe(engine::Type<AdvancedFragmentView>& type)
{
    type.Base<ViewFragment>();
    type.Field("_levelsScroller", &AdvancedFragmentView::_levelsScroller);
}

void AdvancedFragmentView::OnInitView(const engine::Ref<ViewBase>& parent)
{
    ViewFragment::OnInitView(parent);
    EventMgr::Instance().AddListener<AdvancedJumpToMapIDEvent>({ this, &AdvancedFragmentView::OnJumpToMap });
    EventMgr::Instance().AddListener<EventRestoreProgress>({ this, &AdvancedFragmentView::OnRestoreProgress });
    // A map may arrive long after it was bought.
    EventMgr::Instance().AddListener<EventIAPSuccess>({ this, [this](const EventIAPSuccess&) { RefreshView(); } });
    _levelsScroller->Init(EMainType::Advanced);
}

void AdvancedFragmentView::OnShow()
{
    ViewFragment::OnShow();
    _levelsScroller->Refresh();
    _levelsScroller->JumpToSelected();
    offered = GameConfig::GetConfig<AdvancedMapRemoteConfig>()->DiscountCosts();
    CoroutineTools::Instance()->AddPerSecondUpdateFunction({ this, &AdvancedFragmentView::EverySecond });
}

void AdvancedFragmentView::OnClose()
{
    ViewFragment::OnClose();
    CoroutineTools::Instance()->RemovePerSecondUpdateFunction({ this, &AdvancedFragmentView::EverySecond });
}

/// Discounts end, or go on to the next map, and the cards with them.
void AdvancedFragmentView::EverySecond()
{
    const std::map<std::string, int> now = GameConfig::GetConfig<AdvancedMapRemoteConfig>()->DiscountCosts();
    if (std::exchange(offered, now) != now) {
        RefreshView();
    }
}

void AdvancedFragmentView::RefreshView()
{
    MainMapListViewManager::Instance().RefreshVipListView();
    _levelsScroller->Refresh();
}

void AdvancedFragmentView::OnJumpToMap(const AdvancedJumpToMapIDEvent& event)
{
    _levelsScroller->Refresh();
    _levelsScroller->JumpTo(event.mapId);
}

} // namespace vistoro
