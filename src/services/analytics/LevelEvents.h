#pragma once

#include "engine/types/Vector.h"
#include "services/analytics/EventLog.h"
#include "services/analytics/LevelPlace.h"

namespace vistoro {

/// What players do with levels: from the choice of one to the way to the next. Durations are in seconds.
class LevelEvents : public EventLog {
public:
    // On the way into a level.

    static void SelectContent(const LevelPlace& place);
    /// A challenge is being opened, from the list of its kind or from the home screen.
    static void ChallengesSelectContent(const LevelPlace& place, bool isFromHome);
    static void ChallengePopClk(const std::string& name); ///< a kind of challenge, or "close"
    static void ChallengeTutorialClk(const LevelPlace& place); ///< the player has read the rules
    static void HpOut(const LevelPlace& place); ///< there is no energy for this challenge
    static void DailyEventsPopupClk(const std::string& id);
    static void DailyEventsPopupClose() { LogEvent("daily_events_popup_close"); }
    /// Its files must be fetched first, or can't be.
    static void DownloadingPopupImp(const LevelPlace& place);
    static void NoWifiPopupImp(const LevelPlace& place);

    /// Which of two maps comes next? `index`: the place of the question, from 1; `option`: the map that was
    /// entered, from 1.
    static void LevelChoose(int index, LevelChooseAct act, int option = 0);

    // A level.

    /// `levelNumber` is the place in a day of events, from 1; 0 in other modes.
    static void LevelLoading(const LevelPlace& place, double duration, int levelNumber = 0);
    static void LevelStart(const LevelPlace& place, bool isContinue, StartType startType, int playCount);
    /// `time` was spent in the level now, `levelDuration` since it was last passed. `homePosition` is the place
    /// among the free maps of the home screen, from 1; 0 when it isn't there.
    static void LevelEnd(const LevelPlace& place, LevelResult result, double time, double levelDuration, int revive,
        int homePosition = 0);
    /// The number is its place in the run, from 1.
    static void DailyEventsStart(const std::string& sceneID, int levelNumber);
    static void DailyEventsEnd(const std::string& sceneID, int levelNumber, bool isSuccess, double time);
    static void TreasureFind(const LevelPlace& place, const std::string& treasureID, engine::Vector2 position);

    // The very first gestures on a picture are told once, and not of challenges.

    static bool IS_FIRST_DRAG();
    static bool IS_FIRST_ZOOM();
    static void FirstDrag(const LevelPlace& place, double time);
    static void FirstZoom(const LevelPlace& place, double time);

    // The quarters of a map.

    static void NewZoneUnlockImp(const std::string& mapID, int area);
    static void NewZoneUnlockClk(const std::string& mapID, int area);
    static void NewZoneUnlockClose(const std::string& mapID, int area);
    static void FirstLevelClk(const std::string& mapID, int area); ///< areas 2 to 4 of a new player's first map
    static void AreaTipsHintAnalyticsEvent(int count); ///< somebody is shown in which quarter to look

    // After a level.

    static void SettlementImp(const std::string& mapID, MapDownloadStep step);
    static void NewPictureUnlockImp(const LevelPlace& next, bool toNextLevel);
    static void NewPictureHomeClk(const LevelPlace& place); ///< and from a result back home
    static void EventsNewPictureView() { SetCurrentScreen("new_picture", "NewPictureView"); }
    static void EventsRewardChestView(int grade); ///< from 1
};

} // namespace vistoro
