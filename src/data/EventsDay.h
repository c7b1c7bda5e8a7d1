#pragma once

#include "engine/types/DateTime.h"

#include <cstdint>

namespace vistoro {

/// The days of the daily events. One begins at three in the morning: who plays past midnight ends the same run.
/// Everything about "today's events" asks here, invitations and red dots too, and so do a subscriber's daily coins.
class EventsDay {
public:
    /// The date on which the day of this moment began.
    static engine::DateTime Of(const engine::DateTime& moment);
    static engine::DateTime Of(std::int64_t stamp); ///< see `TimeUtil`
    static engine::DateTime Today();
    static std::int64_t SecondsLeft(); ///< of today, at least one
};

} // namespace vistoro
