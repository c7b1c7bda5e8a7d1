#pragma once

#include "sdk/Values.h"

#include <optional>
#include <string>

namespace Talvo {

/// The level that an event is about.
struct LevelFacts {
    int id = 0;
    std::string type = "main", name = {}, itemId = {};
};

struct LevelOutcome {
    std::string result = "success"; ///< "fail", "exit", "timeout"
    int duration = 0;
    std::optional<int> step = {}, score = {};
};

/// Money, or a thing that is counted like it, which the player has got or given away.
struct Currency {
    std::string name = {};
    int value = 0, balance = 0;
    std::string category = {}, itemName = {}; ///< what for: "reward" for a "level", "boost" for a "magnifier"
    std::string levelName = {}, scene = {};
};

/// Events that all games of the publisher tell in the same words, so that they can be compared. `extra`
/// parameters follow an event's own, and replace those of the same name.
class StandardEvents {
public:
    // Levels.

    static void LevelStart(int level); ///< of those that have no more than a number
    static void LogLevelStart(
        const LevelFacts& level, const std::string& startType, bool isReplay, const EventData& extra = {});
    static void LogLevelEnd(const LevelFacts& level, const LevelOutcome& end, const EventData& extra = {});
    static void LevelFirstEnd(const LevelFacts& level, const LevelOutcome& end, const EventData& extra = {});
    /// The first levels that a player passes have an event each, as many as the settings say.
    static void TrackLevelEndSuccessEvent(int count, const EventData& extra = {});
    static void LevelUp(int level, const std::string& character, const EventData& extra = {});
    static void UnlockAchievement(const std::string& id, const EventData& extra = {});
    static void HitPoints(const std::string& category, int before, int hp, int after, const EventData& extra = {});

    // What the player earns and spends. The social network hears of it with its value.

    enum class CurrencyCategory { Reward, IapBuy, Igc, Props, Bonus, Behavior, Others };
    static std::string GetCategoryString(CurrencyCategory category);
    static void EarnVirtualCurrency(const Currency& currency, const EventData& extra = {});
    static void SpendVirtualCurrency(const Currency& currency, const EventData& extra = {});

    // The same in short.
    static void EarnVirtualCurrency(const std::string& name, int value, const std::string& category, int balance,
        const std::string& sku); ///< the product that was bought
    static void SpendVirtualCurrency(const std::string& name, int value, const std::string& category, int balance);

    // Purchases.

    static void IAPImp(const std::string& category, const EventData& extra = {});
    static void IAPClose(const std::string& category, const EventData& extra = {});
    /// A subscription is told with its plan and its offer.
    static void IAPClick(const std::string& category, const std::string& productId, const std::string& basePlan = {},
        const std::string& offerId = {}, const EventData& extra = {});
    static void IAPRetFalse(const std::string& category, const std::string& productId, const std::string& reason);
    static void FirstIAP(const std::string& productId, double value, const std::string& currency);
    static void ProductIAP(
        const std::string& productId, const std::string& itemName, double value, const std::string& currency);

    /// Something has gone wrong that the publisher's own service should know. Empty texts: as the device says.
    static void LogDevAudit(EventData data, const std::string& country = {}, const std::string& network = {});
};

} // namespace Talvo
