#pragma once

#include "core/GameTypes.h"

namespace vistoro {

/// The places of a map list: one for each map, and one that promises more to come. That one
/// is missing while the last map still waits for its day, since it promises enough itself.
class MapSlots {
public:
    static int Count(EMainType eMainType);
    static bool EndsWithComingSoon(EMainType eMainType);
};

} // namespace vistoro
