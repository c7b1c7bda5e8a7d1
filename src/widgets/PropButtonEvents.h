#pragma once

#include "core/GameEvent.h"
#include "engine/types/Callback.h"

namespace vistoro {

// What the prop buttons of a level's screen are told when props arrive.

/// The compass button pulses.
struct CompassDoScaleEvent : GameEvent { };

/// The compass button shows this count, whatever the player has.
struct CompassDoScaleSetCountTextEvent : GameEvent {
    explicit CompassDoScaleSetCountTextEvent(int setCount) : setCount(setCount) { }
    int setCount;
};

/// The magnifier button pulses.
struct MagnifiersDoScaleAnimationEvent : GameEvent { };

/// The magnifier button shows this count, whatever the player has.
struct MagnifiersDoScaleAnimationSetTextEvent : GameEvent {
    explicit MagnifiersDoScaleAnimationSetTextEvent(int setCount) : setCount(setCount) { }
    int setCount;
};

/// The radar button pulses, and then runs the action.
struct NewRadarProDOScaleEvent : GameEvent {
    explicit NewRadarProDOScaleEvent(engine::Action onCompleteAction = {})
        : onCompleteAction(std::move(onCompleteAction))
    {
    }
    engine::Action onCompleteAction;
};

} // namespace vistoro
