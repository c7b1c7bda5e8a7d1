#include "modes/challenge/ChallengeRoad.h"

#include "core/ILUtil.h"
#include "core/ScreenNamed.h"
#include "core/TipView.h"
#include "core/ViewMgr.h"
#include "core/ViewVeil.h"
#include "data/AllConfigManager.h"
#include "data/ChallengeGameProgress.h"
#include "data/FireStorePlayerData.h"
#include "data/NativeDataManager.h"
#include "data/SROptions.h"
#include "engine/app/App.h"
#include "level/LevelManager.h"
#include "modes/challenge/ChallengeLevelAndUI.h"
#include "progression/EnergySystem.h"
#include "services/Analytics.h"

#include <algorithm>

namespace vistoro {

namespace {

struct Road {
    bool isFromHome = true; // into the last level
};

std::shared_ptr<ChallengeGameProgress> Progress()
{
    return NativeDataManager::GetNativeData<ChallengeGameProgress>("ChallengeGameProgress");
}

int EnergyCost()
{
    const bool isFree = SROptions::IsOpenCheat() && !SROptions::Current().isUesEnergy();
    return isFree ? 0 : EnergySystem::openLevelUseEnergyCount;
}

/// It costs energy, which comes back when the level can't be loaded. The next one is fetched meanwhile.
class ChallengeEntrance : public LevelEntrance {
public:
    ChallengeEntrance(ChallengeRoad::Level level, bool isFromHome)
        : LevelEntrance(PlaceOf(*level)),
          level(std::move(level)),
          isFromHome(isFromHome)
    {
    }

    bool IsAvailable() const override { return level->IsAvailable(); }
    float GetProgress() const override { return level->GetDownLoadProgress(); }
    void Fetch() override
    {
        level->TryDownLoad();
        level->TryMoveFirst();
    }

    bool MayEnter() const override
    {
        if (ChallengeRoad::HasEnergy()) {
            return true;
        }
        Analytics::HpOut(Place());
        TipUtil::ShowTip(ILUtil::Translate("insufficient_energy"));
        return false;
    }
    std::shared_ptr<LevelAndUIBase> Shell() override { return std::make_shared<ChallengeLevelAndUI>(level); }

    void OnOpening() override
    {
        paidEnergy = EnergyCost();
        if (paidEnergy > 0) {
            EnergySystem::Instance()->UseEnergyCount(paidEnergy);
        }
        engine::PerRun<Road>().isFromHome = isFromHome;
        if (const ChallengeRoad::Level next =
                ChallengeLevelResourceData::GetChallengeLevelResourceData(level->ChallengeType(), level->Index() + 1)) {
            next->TryDownLoad();
        }
    }
    void OnFailed() override { EnergySystem::Instance()->AddEnergy(paidEnergy); }

private:
    const ChallengeRoad::Level level;
    const bool isFromHome;
    int paidEnergy = 0;
};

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
    return std::min(Progress()->GetChallengeTypeProgress(type), LevelCount(type)); // some may have been taken back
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
    return EnergySystem::Instance()->EnergyCount() >= EnergyCost();
}

std::shared_ptr<LevelEntrance> ChallengeRoad::Entrance(const Level& level, bool isFromHome)
{
    return level ? std::make_shared<ChallengeEntrance>(level, isFromHome) : nullptr;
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

/// Without fading in, since nothing lies behind it once the level is gone.
void ChallengeRoad::ShowLevels(const ChallengeLevelResourceData& level)
{
    ViewMgr::Instance()->ShowView(ScreenNamed("ChallengeLevelsView"),
        { .data = ViewDatas::Of(level.ChallengeType(), level.Index()),
            .opened = [](const engine::Ref<ViewBase>& view) { view->GetObject().FindComponent<ViewVeil>()->Dim(1); },
            .isSync = true });
}

void ChallengeRoad::ShowLevels(ChallengeType type, int level)
{
    ViewMgr::Instance()->ShowView(ScreenNamed("ChallengeLevelsView"), { .data = ViewDatas::Of(type, level) });
}

} // namespace vistoro
