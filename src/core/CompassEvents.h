#pragma once

#include "core/GameEvent.h"

namespace vistoro {

struct CompassCountChangedEvent : GameEvent {
    explicit CompassCountChangedEvent(int currentCount) : currentCount(currentCount) { }
    int currentCount;
};

} // namespace vistoro
