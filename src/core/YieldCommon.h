#pragma once

#include "engine/async/Waits.h"

namespace vistoro {

/// Waits of common lengths, shared by the routines that need them again and again.
struct YieldCommon {
    inline static const engine::Seconds wait0_5S { 0.5 };
    inline static const engine::Seconds wait1S { 1 };
    inline static const engine::Seconds wait2S { 2 };
    inline static const engine::Seconds wait3S { 3 };
    inline static const engine::Seconds wait5S { 5 };
};

} // namespace vistoro
