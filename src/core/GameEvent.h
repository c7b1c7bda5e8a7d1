#pragma once

namespace vistoro {

/// Base of everything that travels over the event bus. An event is a small value
/// with public fields, made anew for each raise.
struct GameEvent {
    virtual ~GameEvent() = default;
};

} // namespace vistoro
