#pragma once

#include "core/GameEvent.h"
#include "core/GameTypes.h"
#include "engine/types/Callback.h"

#include <string>

namespace vistoro {

/// The player has gone into a store from a level, or is back: a level against the clock waits.
struct StoreVisitEvent : GameEvent {
    explicit StoreVisitEvent(bool isInside) : isInside(isInside) { }
    bool isInside;
};

/// The way from any screen to what is for sale. Screens say what the player is after, never
/// which view sells it.
class StoreDoor {
public:
    /// A prop, in a level. One store may lead into the next; `closed` runs when the last one has closed.
    static void OpenProp(PropsType prop, engine::Action closed = {});
    /// `category`: where the player comes from, as analytics calls it.
    static void OpenSubscription(const std::string& category, engine::Action bought = {}, engine::Action closed = {});
    static void BuyNoAds(engine::Action bought); ///< asks the store at once

    /// What ends the ads is sold once, as a subscription or for good: not to who has either, nor to who waits for
    /// its approval. Offers that are open then close; doors to them say that it waits.
    static bool IsNoAdsSold();
    static bool IsNoAdsPending();
};

} // namespace vistoro
