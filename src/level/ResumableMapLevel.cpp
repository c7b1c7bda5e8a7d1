#include "level/ResumableMapLevel.h"

#include "core/ScreenNamed.h"
#include "data/GameGlobalData.h"
#include "data/PlayerDataMgr.h"
#include "engine/app/Clock.h"
#include "level/GameTouchManager.h"
#include "level/LevelManager.h"
#include "level/LevelPopups.h"
#include "level/LevelStatisticsData.h"
#include "level/LevelViewBase.h"
#include "level/UseMagnifier.h"

namespace vistoro {

Analytics::StartType ResumableMapLevel::GetStartType() const
{
    if (IsContinue()) {
        return Analytics::StartType::continue_;
    }
    const bool isNew = PlayerDataMgr::Instance().playerData->GetMapPassCount(LevelType(), MapID()) == 0;
    return isNew ? Analytics::StartType::play : Analytics::StartType::replay;
}

void ResumableMapLevel::OnSceneLoaded()
{
    MapLevelBase::OnSceneLoaded();
    PlayerDataMgr& player = PlayerDataMgr::Instance();
    if (EMainType() == EMainType::Advanced) {
        player.SetLastSelectedVIPMapId(MapID());
    } else {
        player.SetLastSelectedFreeMapId(MapID());
    }
    Analytics::LevelLoading(Place(), engine::Clock::UnscaledTime() - LevelManager::Instance()->LoadingTime());
    LevelManager::Instance()->ADStart();
}

void ResumableMapLevel::OnUIOpenComplete()
{
    MapLevelBase::OnUIOpenComplete();
    if (IsEverythingFound()) {
        OnPassMap(); // the game ended between the last find and the pass
    }
}

void ResumableMapLevel::OnUnLoadLevelBefore()
{
    MapLevelBase::OnUnLoadLevelBefore();
    LevelManager::Instance()->UseMagnifier()->ResetPos();
}

void ResumableMapLevel::OnUnLoadLeveled()
{
    MapLevelBase::OnUnLoadLeveled();
    LevelManager::Instance()->ADClose();
}

engine::Action ResumableMapLevel::TakePass()
{
    if (isPassed || !IsEverythingFound()) {
        return {};
    }
    isPassed = true;
    GameTouchManager::Instance()->StopTouch();
    if (const engine::Ref<LevelViewBase> view = View()) {
        view->SetViewClickable(false);
    }
    return { this, &ResumableMapLevel::OnPassMap };
}

void ResumableMapLevel::OnPassMap()
{
    if (std::exchange(isPassTold, true)) {
        return;
    }
    isPassed = true;
    PlayerDataMgr::Instance().CompleteLevel(LevelType(), EMainType(), MapID());
    Analytics::LevelEnd(Place(), Analytics::LevelResult::success, LevelStatisticsData::Current().mapTime,
        Shell()->LevelTimeCount(), revive, GameGlobalData::Instance().GetViewIndex(EMainType(), MapID()) + 1);

    LevelManager& manager = *LevelManager::Instance();
    manager.AddPopupViewInQueueTask(
        LevelType() == ELevelType::Find_It ? LevelPopSort::MainLevelSuccessView : LevelPopSort::LevelSuccess,
        LevelPopupView(
            ScreenNamed("NewPictureView"), ViewDatas::Of(NewPictureViewData { MapID(), LevelType(), EMainType() })),
        QueueTaskScenesType::Normal);
    manager.mapAnalyticsData.PassMap();
    Shell()->OnPassed();
    BeginAnew();
}

} // namespace vistoro
