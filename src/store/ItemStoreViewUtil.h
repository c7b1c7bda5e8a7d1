#pragma once

#include "core/GameTypes.h"
#include "engine/types/Callback.h"

#include <string>

namespace vistoro {

/// Which prop store a level opens, and what its places are called: names that the ads' provider
/// and the store's reports know. "main" is a Find-it map, "bonus" a Coin level, "tobble" Where-is,
/// "pre_" a premium map.
class ItemStoreViewUtil {
public:
    /// The remote settings choose between three. `closed` runs when the last store has closed.
    static void ShowItemStoreView(PropsType prop, engine::Action closed);

    static std::string GetADCategory(PropsType prop); ///< of films for one
    static void InitIAPCategory(PropsType prop); ///< of purchases from now on
    static std::string GetLevelStoreCategory(); ///< of purchases in the store with everything
    static std::string GetLevelSubscriptionCategory(); ///< of the subscription offer in there
    static std::string GetGiftPackCategory(); ///< of a gift bag that the player has asked for
};

} // namespace vistoro
