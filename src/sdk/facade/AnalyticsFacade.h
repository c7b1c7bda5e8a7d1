#pragma once

#include "sdk/Values.h"
#include "sdk/runtime/analytics/EventDriver.h"

#include <optional>
#include <span>
#include <string>

namespace Talvo {

/// What the game tells about its players: events, properties, screens, crashes. Events and properties may
/// come from any thread. `extra` parameters follow an event's own, and replace those of the same name.
class AnalyticsFacade {
public:
    /// A negative priority: the one registered for this event.
    static void LogEvent(const std::string& eventName, const EventData& data = {}, int priority = -1);
    static void SetEventPriority(EventPriority priority, const std::string& eventName);
    static EventPriority GetEventPriority(const std::string& eventName);

    // Properties of the player.

    static void SetUserProperty(const std::string& key, const std::string& value);
    static void SetUID(const std::string& uid); ///< also for crash reports
    static void SetUserBLevel(int level); ///< the highest main level reached; it never sinks
    static void SetUserBPlay(int count); ///< levels passed
    static void SetScreen(const std::string& screen, const std::string& extra = {});
    static std::string GetTalvoExperimentGroupId(); ///< "not_set" before the publisher's service has started

    // Levels. Before the SDK has started they are refused.

    struct Level {
        int id = 0;
        std::string type = "main", name, itemId;
    };
    static void LogLevelStart(
        const Level& level, const std::string& startType = "play", bool isReplay = false, const EventData& extra = {});
    static void LogLevelContinue(const Level& level, const EventData& extra = {})
    {
        LogLevelStart(level, "continue", true, extra);
    }
    static void LogLevelReplay(const Level& level, const EventData& extra = {})
    {
        LogLevelStart(level, "replay", true, extra);
    }
    struct LevelEnd {
        std::string result = "success"; ///< "fail", "exit", "timeout"
        int duration = 0;
        std::optional<int> step, score;
    };
    /// With the option `AutoRecordFinishedLevels` a success also counts for the player's two numbers.
    static void LogLevelEnd(const Level& level, const LevelEnd& end, const EventData& extra = {});
    static void LogLevelFirstEnd(const Level& level, const LevelEnd& end, const EventData& extra = {});
    static void LogLevelEndSuccess(int bPlay, const EventData& extra = {});
    static void LogLevelUp(int playerLevel, const std::string& characterName, const EventData& extra = {});
    static void LogAchievement(const std::string& achievementId, const EventData& extra = {});
    static void LogHpPoints(const std::string& scene, int hp, int hpBefore, int hpAfter, const EventData& extra = {});

    // What the player earns and spends.

    struct Currency {
        std::string name;
        int value = 0, balance = 0;
        std::string category, itemName; ///< "reward" for a "level", "boost" for ...
        std::string levelName, scene;
    };
    static void LogEarnVirtualCurrency(const Currency& currency, const EventData& extra = {});
    static void LogSpendVirtualCurrency(const Currency& currency, const EventData& extra = {});
    /// A reward of money, if any, and one of each prop.
    static void LogEarnVirtualCurrencyAndProps(
        const Currency& currency, std::span<const std::string> props, const EventData& extra = {});

    // The screens that sell.

    static void LogIAPImp(const std::string& scene, const EventData& extra = {});
    static void LogIAPClose(const std::string& scene, const EventData& extra = {});
    static void LogIAPClick(const std::string& scene, const std::string& productId, const EventData& extra = {});

    // The SDK's own.

    static void LogSDKInfo(double seconds); ///< the start is over, and took this long
    static void LogDevAudit(const std::string& errorCode, const std::string& err);

    // Crash reports. They wait until the backend can take them.

    static void CrashLog(const std::string& message);
    static void CrashLogException(const std::string& message);
    static void CrashSetCustomKeys(const std::string& key, const std::string& value);
};

} // namespace Talvo
