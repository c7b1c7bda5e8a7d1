#pragma once

#include "engine/types/Callback.h"

#include <string>

namespace Talvo {

/// Asks for the player's consent, then tells analytics and attribution what they may do.
class TalvoConsent {
public:
    static constexpr const char* Version = "1.0.9";

    enum StatusCode { NOT_AVAILABLE = -100, UNKNOWN = 0, NOT_REQUIRED = 1, REQUIRED = 2, OBTAINED = 3 };
    enum DebugGeography { DEBUG_GEOGRAPHY_DISABLED = 0, DEBUG_GEOGRAPHY_EEA = 1, DEBUG_GEOGRAPHY_NOT_EEA = 2 };

    /// `onComplete` hears the status code of the answer. A `debugGeography` of -1 counts as the EEA.
    static void StartConsent(engine::Callback<void(int)> onComplete, const std::string& deviceId, int debugGeography,
        const std::string& dmaMapRule, bool enableCountryCheck);
    static bool IsAsking(); ///< the player reads the question right now
};

} // namespace Talvo
