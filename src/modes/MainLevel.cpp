#include "modes/MainLevel.h"

#include "content/ResourceSubstitutionManager.h"
#include "data/AllConfigManager.h"
#include "data/ShownMaps.h"
#include "engine/app/App.h"
#include "modes/coin/CoinLevelAndUI.h"
#include "modes/findit/FinditLevelAndUI.h"
#include "modes/match/MatchLevelAndUI.h"

#include <map>

namespace vistoro {

namespace {

struct AllMainLevels {
    std::map<std::string, std::shared_ptr<MainLevel>> byMap;
};

} // namespace

std::shared_ptr<MainLevel> MainLevel::GetMainLevel(const std::string& mapID, EMainType eMainType)
{
    auto& levels = engine::PerRun<AllMainLevels>().byMap;
    if (const auto known = levels.find(mapID); known != levels.end()) {
        return known->second;
    }
    const engine::Ref<MapAsset> files = ResourceSubstitutionManager::Instance().GetMapAsset(mapID);
    if (!files) {
        return nullptr;
    }
    const auto level = std::make_shared<MainLevel>();
    level->mapID = mapID;
    level->eMainType = eMainType;
    level->finditMapAsset = files;
    level->findit = std::make_shared<FinditLevelAndUI>(files, eMainType);
    level->matchMapAsset = ResourceSubstitutionManager::Instance().GetMatchAsset(mapID);
    if (level->matchMapAsset) {
        level->match = std::make_shared<MatchLevelAndUI>(level->matchMapAsset, eMainType);
    }
    level->coinLevel = ResourceSubstitutionManager::Instance().GetCoinLevel(mapID);
    if (level->coinLevel) {
        level->coin = std::make_shared<CoinLevelAndUI>(level->coinLevel, eMainType);
    }
    return levels[mapID] = level;
}

void MainLevel::TryDownLoadAssets() const
{
    finditMapAsset->TryDownLoadAssets();
    if (matchMapAsset) {
        matchMapAsset->TryDownLoadAssets();
    }
    if (coinLevel) {
        coinLevel->TryDownLoad();
    }
}

const LevelData* MainLevel::GetLevelData() const
{
    const auto maps = AllConfigManager::NormalAndPremiumConfige();
    return maps ? maps->GetLevelData(mapID) : nullptr;
}

bool MainLevel::IsUnLock() const
{
    const LevelData* data = GetLevelData();
    return data != nullptr && IsReleased(*data);
}

} // namespace vistoro
