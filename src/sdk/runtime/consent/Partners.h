#pragma once

#include <functional>

namespace Talvo {

/// Those who earn with what they know of players: the social network, and the service that finds out which
/// advertisement brought a player. They may be ready at once, but they hear nothing of the player before the answer
/// to the question for consent, and never anything after a no.
class Partners {
public:
    /// Everything that a partner learns of the player goes through here: it is told now, after the answer, or not
    /// at all, in the order of the calls. Any thread, once the SDK has started.
    static void Tell(std::function<void()> message);
    static void Decide(bool isAllowed); ///< the player's answer
};

} // namespace Talvo
