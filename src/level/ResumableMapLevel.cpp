#include "level/ResumableMapLevel.h"

#include "core/CrashReports.h"
#include "core/EventMgr.h"
#include "core/ScreenNamed.h"
#include "data/GameGlobalData.h"
#include "data/PlayerDataMgr.h"
#include "engine/scene/Object.h"
#include "level/GameTouchManager.h"
#include "level/LevelEvents.h"
#include "level/LevelManager.h"
#include "level/LevelPopups.h"
#include "level/LevelStatisticsData.h"
#include "level/LevelViewBase.h"
#include "level/QueueTaskManager.h"
#include "services/Analytics.h"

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
}

void ResumableMapLevel::OnUIOpenComplete()
{
    MapLevelBase::OnUIOpenComplete();
    if (IsEverythingFound()) {
        OnPassMap(); // the game ended between the last find and the pass
    }
}

/// The story of a find, in the order in which the game hears of it. What fails on the way takes
/// nothing from the steps after it.
void ResumableMapLevel::TellFind(const Find& find)
{
    EventMgr& events = EventMgr::Instance();
    const bool isFindIt = GameType() == ::vistoro::GameType::FindIt;
    {
        const QueueLock popupsWait(QueueTaskScenesType::Normal); // until all is settled

        std::vector<engine::Vector3> places;
        for (const engine::Ref<engine::Object>& thing : find.things) {
            const engine::Vector3 place = thing->GetTransform().Position();
            places.push_back({ place.x, place.y, 0 });
            events.Raise(NewRadarItemEvent(thing));
        }
        TakeAway(find);
        LevelManager::Instance()->SetFindTreasure();

        events.Raise(OnFindItemLevelQuest(find.kind, GameType(), places, TreasureFindCount()));
        events.Raise(OnFindItemEventSuccess());
        events.Raise(ComboEventFindItem());
        CrashReports::Guard([this] { OnFindTold(); });

        engine::Action pass = TakePass();
        events.Raise(FindFeedbackEvent(GameType(), InterfacePlace(places.back()), pass)); // may keep `pass` for later
        ShowFind(find, pass);
    }
    events.Raise(GigOnFindItem(isFindIt, TreasureFindCount()));
    if (isFindIt) {
        events.Raise(LevelQuestOpenEvent());
    }
}

/// With the last find the screen rests, and the answer is what leads on. It runs when the player
/// has seen the find.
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
