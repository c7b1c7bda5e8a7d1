#include "data/MainMapListViewData.h"

#include "data/AllConfigManager.h"
#include "data/PlayerDataMgr.h"
#include "data/ShownMaps.h"
#include "engine/types/Type.h"

#include <algorithm>
#include <unordered_set>

namespace vistoro {

void MainMapListViewData::Describe(engine::Type<MainMapListViewData>& type)
{
    type.Field("init", &MainMapListViewData::init);
    type.Field("viewList", &MainMapListViewData::viewList);
}

void MainMapListViewData::Init()
{
    if (std::exchange(init, true)) {
        RefreshFreeListView();
    } else {
        OverLoadRefreshListView();
    }
}

void MainMapListViewData::OverLoadRefreshListView()
{
    const std::shared_ptr<const MainConfige> maps = AllConfigManager::NormalConfige();
    if (maps == nullptr) {
        return;
    }
    std::vector<std::string> passed, opened, rest;
    for (const LevelData& level : maps->LevelsData()) {
        const PlayerMapInfo* info = PlayerDataMgr::Instance().playerData->PlayerMapInfos.Find(level.map_id);
        auto& list = info == nullptr ? rest : info->mainPass > 0 ? passed : info->isOpened ? opened : rest;
        list.push_back(level.map_id);
    }
    viewList = std::move(passed);
    viewList.insert(viewList.end(), opened.begin(), opened.end());
    viewList.insert(viewList.end(), rest.begin(), rest.end());
    RefreshFreeListView();
}

void MainMapListViewData::RefreshFreeListView()
{
    const std::shared_ptr<const MainConfige> maps = AllConfigManager::NormalConfige();
    if (maps == nullptr) {
        return; // without a list no map is known, but none is gone either
    }
    const std::unordered_set<std::string> known(viewList.begin(), viewList.end());
    for (const LevelData& level : maps->LevelsData()) {
        if (!known.contains(level.map_id)) {
            viewList.push_back(level.map_id);
        }
    }
    KeepShownMaps(viewList, *maps, false);
    // Passed maps stay together, also one that was gone for a while: the next one to play comes after them. Nobody
    // can play a map before its day, and those behind it would stay locked until then.
    const PlayerData& player = *PlayerDataMgr::Instance().playerData;
    const std::vector<std::string> toCome = maps->GetLockMap();
    std::ranges::stable_sort(viewList, {}, [&](const std::string& map) {
        const bool isToCome = std::ranges::find(toCome, map) != toCome.end();
        return player.IsMapPassed(ELevelType::Find_It, map) ? 0 : isToCome ? 2 : 1;
    });
    Save(true);
}

} // namespace vistoro
