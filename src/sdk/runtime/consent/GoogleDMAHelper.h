#pragma once

#include <string>

namespace Talvo {

/// Turns the purposes that a player allows into what the publisher's services ask.
class GoogleDMAHelper {
public:
    /// Which purposes each kind of consent needs: to store for ads, to store for analytics, to personalise ads,
    /// to use the player's data for ads.
    static constexpr const char* DefaultMapRules = "1,0,3&4,1&7";

    /// Four digits, "1" for granted, in the order of the rule. A rule that doesn't have four parts grants nothing.
    static std::string Apply(const std::string& purposes, const std::string& mapRule);

    /// Whether our own dialog's promise allows partners to hear of the player. The publisher's rule has no say in it.
    static bool AllowsPartners(const std::string& purposes);

    /// Tells the services. Purposes that aren't made of "0" and "1" mean that no law wants the question here.
    static void SetDMAStatus(const std::string& purposes, const std::string& mapRule);
};

} // namespace Talvo
