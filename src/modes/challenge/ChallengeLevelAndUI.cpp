#include "modes/challenge/ChallengeLevelAndUI.h"

#include "core/ScreenNamed.h"
#include "core/ViewMgr.h"
#include "data/ChallengeGameProgress.h"
#include "data/NativeDataManager.h"
#include "engine/app/Clock.h"

namespace vistoro {

std::shared_ptr<::vistoro::MapLevelBase> ChallengeLevelAndUI::GetMapLevelBase()
{
    return std::make_shared<MapLevelChallenge>(level);
}

bool ChallengeLevelAndUI::OpenLevel(engine::Action onOpenComplete, engine::Action onOpenFail)
{
    if (!LevelAndUIBase::OpenLevel(std::move(onOpenComplete), std::move(onOpenFail))) {
        return false;
    }
    const auto progress = NativeDataManager::GetNativeData<ChallengeGameProgress>("ChallengeGameProgress");
    progress->isOpenChallengeLevel = true;
    progress->openChallengeLevelTime = engine::Calendar::Now();
    progress->Save(false);
    return true;
}

void ChallengeLevelAndUI::OnOpenComplete()
{
    LevelAndUIBase::OnOpenComplete();
    ViewMgr::Instance()->TryCloseView(ScreenNamed("ChallengeLevelsView"));
}

void ChallengeLevelAndUI::DeleteFiles()
{
    if (const auto files = level->ChallengeLevelResourceConfig()) {
        files->DeleteLevelFiles();
    }
}

} // namespace vistoro
