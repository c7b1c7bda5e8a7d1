#include "modes/challenge/ChallengeRoad.h"

#include "core/ILUtil.h"
#include "core/ScreenNamed.h"
#include "core/TipView.h"
#include "core/ViewMgr.h"
#include "data/AllConfigManager.h"
#include "data/ChallengeGameProgress.h"
#include "data/FireStorePlayerData.h"
#include "data/NativeDataManager.h"
#include "data/SROptions.h"
#include "engine/app/App.h"
#include "level/LevelManager.h"
#include "modes/challenge/ChallengeLevelAndUI.h"
#include "progression/EnergySystem.h"

#include <algorithm>

namespace vistoro {

namespace {

struct Road {
    bool isFromHome = true;
    std::shared_ptr<ChallengeLevelAndUI> shell; // of the last level: the engine keeps none that failed
};

std::shared_ptr<ChallengeGameProgress> Progress()
{
    return NativeDataManager::GetNativeData<ChallengeGameProgress>("ChallengeGameProgress");
}

} // namespace

int ChallengeRoad::LevelCount(ChallengeType type)
{
    const auto config = AllConfigManager::challengeTypesLevelConfig();
    if (!config) {
        return 0;
    }
    const auto found = std::ranges::find(config->allTypeBalloonLevels, type, &ChallengeTypeLevel::ChallengeType);
    return found == config->allTypeBalloonLevels.end() ? 0 : static_cast<int>(found->Levels.size());
}

int ChallengeRoad::Passed(ChallengeType type)
{
    return Progress()->GetChallengeTypeProgress(type);
}

void ChallengeRoad::SetPassed(const ChallengeLevelResourceData& level)
{
    if (level.Index() >= Passed(level.ChallengeType())) {
        Progress()->SetChallengeTypePassLevel(level.ChallengeType(), level.Index() + 1);
        FireStorePlayerData::UploadAllPlayerData();
    }
}

int ChallengeRoad::NextLevel(ChallengeType type)
{
    return std::max(0, std::min(Passed(type), LevelCount(type) - 1));
}

bool ChallengeRoad::HasEnergy()
{
    return EnergySystem::Instance()->EnergyCount() >= EnergySystem::openLevelUseEnergyCount;
}

bool ChallengeRoad::Open(const Level& level, bool isFromHome)
{
    // A level that can't open now costs nothing.
    if (!level || !level->IsAvailable() || LevelManager::LoadType() != LevelManager::ELoadType::NoLoad) {
        return false;
    }
    if (!HasEnergy()) {
        Analytics::HpOut(PlaceOf(*level));
        TipUtil::ShowTip(ILUtil::Translate("insufficient_energy"));
        return false;
    }
    auto shell = std::make_shared<ChallengeLevelAndUI>(level);
    constexpr int Cost = EnergySystem::openLevelUseEnergyCount;
    const auto giveBack = [] { EnergySystem::Instance()->AddEnergy(Cost); };
    EnergySystem::Instance()->UseEnergyCount(Cost); // first, since a load may fail at once
    if (!shell->OpenLevel({}, giveBack)) {
        giveBack();
        return false;
    }
    engine::PerRun<Road>() = { isFromHome, std::move(shell) };
    if (const Level next =
            ChallengeLevelResourceData::GetChallengeLevelResourceData(level->ChallengeType(), level->Index() + 1)) {
        next->TryDownLoad();
    }
    return true;
}

void ChallengeRoad::GoBack(const ChallengeLevelResourceData& level)
{
    LevelManager::Instance()->UnLoadCurrentLevelAndUi();
    if (engine::PerRun<Road>().isFromHome) {
        ViewMgr::Instance()->ShowView(ScreenNamed("BackgroundView"));
    } else {
        ShowLevels(level);
    }
}

void ChallengeRoad::ShowLevels(const ChallengeLevelResourceData& level)
{
    ShowLevels(level.ChallengeType(), level.Index());
}

void ChallengeRoad::ShowLevels(ChallengeType type, int level)
{
    ViewMgr::Instance()->ShowView(ScreenNamed("ChallengeLevelsView"), { .data = ViewDatas::Of(type, level) });
}

} // namespace vistoro
