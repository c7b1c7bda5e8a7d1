#include "modes/findit/FinditGuides.h"

#include "core/EventMgr.h"
#include "core/ScreenNamed.h"
#include "data/GameConfig.h"
#include "data/GameGlobalData.h"
#include "data/GameRateConfig.h"
#include "data/GuideData.h"
#include "data/NativeDataManager.h"
#include "data/NewRadarConfig.h"
#include "data/PlayerDataMgr.h"
#include "level/LevelEvents.h"
#include "level/LevelManager.h"
#include "modes/findit/MapLevelFindIt.h"
#include "rating/GameRateShowStyleConfig.h"
#include "sdk/TalvoRating.h"

namespace vistoro {

namespace {

/// In which visit the magnifier's lesson was queued last.
struct LastLesson {
    engine::Ref<MapLevelBase> level;
};

/// The magnifier comes into the bar at its find, with a lesson: in every visit, until that was had. Settings that
/// switch the lesson off may arrive while it is still to come: then the magnifier comes without.
void TeachMagnifier(int findCount)
{
    const auto config = GameConfig::GetConfig<NewRadarConfig>();
    const auto guides = NativeDataManager::GetNativeData<GuideData>();
    const bool isLessonOn = config->open_magnifiers_guide;
    if (guides->GetIsGlassGuide() || (isLessonOn && findCount - 1 < config->magnifiers_guide_unlock_find_count)) {
        return;
    }
    const engine::Ref<MapLevelBase> level = LevelManager::Instance()->ActiveLevelViewBase()->MapLevelBase();
    if (std::exchange(engine::PerRun<LastLesson>().level, level) == level) {
        return;
    }
    EventMgr::Instance().Raise(PropBarShowPropTypeEvent(PropType::MagnifiersProp, true));
    LevelManager::Instance()->TryStartPropertyHintTime();
    if (isLessonOn) {
        LevelManager::Instance()->AddPopupViewInQueueTask(LevelPopSort::NewRadarAndGlassGuide,
            LevelPopupView(ScreenNamed("NewRadarAndGlassGuide"), ViewDatas::Of(PropType::MagnifiersProp)),
            QueueTaskScenesType::Normal);
    }
}

/// After a top rating the store's own review may be offered, some finds later.
void OfferReview()
{
    LocalData& local = GameGlobalData::LocalData();
    if (!local.canShowAppReview) {
        return;
    }
    local.MinusAppReviewFindTreasureNo();
    if (local.showAppReviewNeedFindTreasureNo <= 0) {
        local.canShowAppReview = false;
        local.AsyncSaveData();
        Talvo::TalvoRating::ShowRating();
    }
}

/// Players who know the game are asked now and then; new ones once, in their first map.
bool MayAskForRating(const MapLevelFindIt& level, int findCount)
{
    const auto config = GameConfig::GetConfig<GameRateConfig>();
    LocalData& local = GameGlobalData::LocalData();
    const int mapsPassed = PlayerDataMgr::Instance().playerData->GetMainLevel();
    if (level.EMainType() != EMainType::Free) {
        return false;
    }
    if (mapsPassed >= config->finish_games && local.IsMoreLastRatePopDays()) {
        local.MinusRateFindTreasureNo();
        return local.showRateNeedFindTreasureNo <= 0;
    }
    return !level.HasPassed() && mapsPassed == 0 && findCount == config->treasures_no && !local.HaveSeeInterAD();
}

} // namespace

void FinditGuides::OnFind(const MapLevelFindIt& level, int findCount, engine::Action checkStage)
{
    TeachMagnifier(findCount);
    OfferReview();
    if (!MayAskForRating(level, findCount)) {
        checkStage();
        return;
    }
    const char* const view = GameConfig::GetConfig<GameRateShowStyleConfig>()->IsShowRateOptimization()
        ? "RateViewOptimization"
        : "RateView";
    const auto closed = [checkStage = std::move(checkStage)](const engine::Action& next) {
        checkStage();
        next();
    };
    LevelManager::Instance()->AddPopupViewInQueueTask(LevelPopSort::Rate,
        LevelPopupView(ScreenNamed(view), LevelPopupView::CloseCallback(closed), ViewDatas::Of(true)),
        QueueTaskScenesType::Normal);
}

} // namespace vistoro
