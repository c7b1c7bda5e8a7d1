#include "data/MainMapListViewManager.h"

#include "data/AdvancedMapRemoteConfig.h"
#include "data/AllConfigManager.h"
#include "data/GameConfig.h"
#include "data/MainMapListViewData.h"
#include "data/NativeDataManager.h"
#include "data/PlayerDataMgr.h"
#include "data/ShownMaps.h"
#include "engine/storage/Files.h"

#include <algorithm>

namespace vistoro {

namespace {

std::vector<std::string> GenerateVipViewList(const MainConfige& maps)
{
    const PlayerData& player = *PlayerDataMgr::Instance().playerData;
    std::vector<std::string> passed, owned, others;
    for (const LevelData& level : maps.LevelsData()) {
        const bool isOwned = player.IsMapOwned(level.map_id);
        const bool isPassed = isOwned && player.GetMapPassCount(ELevelType::Find_It, level.map_id) > 0;
        (isPassed ? passed : isOwned ? owned : others).push_back(level.map_id);
    }
    std::reverse(passed.begin(), passed.end());

    // Walks towards the front. A map that moves there is met again, and then stays.
    const auto prices = GameConfig::GetConfig<AdvancedMapRemoteConfig>();
    const std::string autoDiscountMap = prices->AutoDiscountMap();
    for (std::size_t i = others.size(); i-- > 0;) {
        if (prices->GetMapProductCoin(others[i]).IsDiscount(autoDiscountMap)) {
            const auto map = others.begin() + static_cast<std::ptrdiff_t>(i);
            std::rotate(others.begin(), map, map + 1);
        }
    }
    passed.insert(passed.end(), owned.begin(), owned.end());
    passed.insert(passed.end(), others.begin(), others.end());
    return passed;
}

} // namespace

const std::vector<std::string>& MainMapListViewManager::GetShowMapList(EMainType eMainType)
{
    return eMainType == EMainType::Advanced ? GetVipViewList() : GetFreeViewList();
}

const std::vector<std::string>& MainMapListViewManager::GetFreeViewList()
{
    if (freeViewList.empty()) {
        RefreshFreeListView();
    }
    return freeViewList;
}

const std::vector<std::string>& MainMapListViewManager::GetVipViewList()
{
    if (vipViewList.empty()) {
        RefreshVipListView();
    }
    return vipViewList;
}

void MainMapListViewManager::RefreshFreeListView()
{
    if (AllConfigManager::NormalConfige() != nullptr) {
        const auto record = NativeDataManager::GetNativeData<MainMapListViewData>();
        record->RefreshFreeListView();
        freeViewList = record->viewList;
    }
}

void MainMapListViewManager::OverLoadRefreshFreeListView()
{
    if (AllConfigManager::NormalConfige() != nullptr) {
        const auto record = NativeDataManager::GetNativeData<MainMapListViewData>();
        record->OverLoadRefreshListView();
        freeViewList = record->viewList;
    }
}

void MainMapListViewManager::RefreshVipListView()
{
    if (const std::shared_ptr<const MainConfige> maps = AllConfigManager::PremiumConfige()) {
        vipViewList = GenerateVipViewList(*maps);
        KeepShownMaps(vipViewList, *maps, true);
    }
}

void MainMapListViewManager::ExchangeFreeMapPos(const std::string& one, const std::string& other)
{
    RefreshFreeListView(); // a map that has opened during this run may have no place yet
    const auto record = NativeDataManager::GetNativeData<MainMapListViewData>();
    auto& maps = record->viewList;
    const auto first = std::find(maps.begin(), maps.end(), one), second = std::find(maps.begin(), maps.end(), other);
    if (first != maps.end() && second != maps.end()) {
        std::swap(*first, *second);
    }
    RefreshFreeListView();
    // On the disk at once: the player may have paid for this, and the caller next deletes the note of that.
    engine::Files::FinishWriting(record->FilePath());
}

} // namespace vistoro
