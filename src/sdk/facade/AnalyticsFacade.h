#pragma once

#include "sdk/runtime/analytics/EventDriver.h"
#include "sdk/runtime/analytics/StandardEvents.h"

#include <exception>
#include <span>
#include <string>

namespace Talvo {

/// What the game tells about its players: events, properties, screens, crashes. `LogEvent`, `SetUserProperty`
/// and crash reports may come from any thread. `extra` parameters follow an event's own, and replace those of
/// the same name.
class AnalyticsFacade {
public:
    /// A negative priority: the one registered for this event.
    static void LogEvent(const std::string& eventName, const EventData& data = {}, int priority = -1);
    static void SetEventPriority(EventPriority priority, const std::string& eventName);
    static void SetEventPriority(EventPriority priority, std::span<const std::string> eventNames);
    static EventPriority GetEventPriority(const std::string& eventName);
    static int GetEventPriorityInt(const std::string& eventName);

    static void SetScreen(const std::string& screen, const std::string& extra = {});
    static std::string GetTalvoExperimentGroupId(); ///< "not_set" before the publisher's service has started

    // Properties of the player.

    static void SetUserProperty(const std::string& key, const std::string& value);
    static void SetUID(const std::string& uid); ///< also for crash reports
    static void SetUserBLevel(int level); ///< the highest main level reached; it never sinks
    static void SetUserBPlay(int count); ///< levels passed
    static void SetUserCoin(int count) { SetUserProperty("coin", std::to_string(count)); }
    static void SetUserNonIapCoin(int count) { SetUserProperty("noniap_coin", std::to_string(count)); }
    static void SetUserIapCoin(int count) { SetUserProperty("iap_coin", std::to_string(count)); }
    static void SetUserExp(int points) { SetUserProperty("exp", std::to_string(points)); }
    static void SetUserHp(int points) { SetUserProperty("hp", std::to_string(points)); }
    static void SetUserGrade(int grade) { SetUserProperty("grade", std::to_string(grade)); }
    static void SetUserIsIAP(bool isIapUser); ///< has paid for something
    static void SetATTStatus(const std::string& status); ///< may we know the device across programs?

    // Levels. Those before the SDK has started are refused.

    static void LogLevelStart(const LevelFacts& level, const std::string& startType = "play", bool isReplay = false,
        const EventData& extra = {});
    static void LogLevelContinue(const LevelFacts& level, const EventData& extra = {})
    {
        LogLevelStart(level, "continue", true, extra);
    }
    static void LogLevelReplay(const LevelFacts& level, const EventData& extra = {})
    {
        LogLevelStart(level, "replay", true, extra);
    }
    /// With the option `AutoRecordFinishedLevels` a success also counts for the player's two numbers.
    static void LogLevelEnd(const LevelFacts& level, const LevelOutcome& end = {}, const EventData& extra = {});
    static void LogLevelFail(const LevelFacts& level, LevelOutcome end = {}, const EventData& extra = {});
    static void LogLevelFailExit(const LevelFacts& level, LevelOutcome end = {}, const EventData& extra = {});
    static void LogLevelFailTimeout(const LevelFacts& level, LevelOutcome end = {}, const EventData& extra = {});
    static void LogLevelFirstEnd(const LevelFacts& level, const LevelOutcome& end = {}, const EventData& extra = {});
    static void LogLevelEndSuccess(int bPlay, const EventData& extra = {});
    static void LogLevelUp(int playerLevel, const std::string& characterName, const EventData& extra = {});
    static void LogAchievement(const std::string& achievementId, const EventData& extra = {});
    static void LogHpPoints(const std::string& scene, int hp, int hpBefore, int hpAfter, const EventData& extra = {});

    // The screens that sell.

    static void LogIAPImp(const std::string& scene, const EventData& extra = {});
    static void LogIAPClose(const std::string& scene, const EventData& extra = {});
    /// A subscription is told with its plan and its offer.
    static void LogIAPClick(const std::string& scene, const std::string& productId, const std::string& basePlan = {},
        const std::string& offerId = {}, const EventData& extra = {});

    // The SDK's own.

    static void LogSDKInfo(double seconds); ///< the start is over, and took this long
    /// Empty texts: as the device says.
    static void LogDevAudit(const std::string& errorCode, const std::string& err, const std::string& country = {},
        const std::string& network = {});

    // Crash reports. They wait until the backend can take them.

    static void CrashLog(const std::string& message);
    static void CrashLogException(const std::string& message);
    static void CrashException(const std::exception_ptr& exception);
    static void CrashSetCustomKeys(const std::string& key, const std::string& value);
    static void Report(const std::string& message);
    static void ReportException(const std::string& message);
    static void ReportException(const std::exception_ptr& exception);
};

} // namespace Talvo
