#pragma once

#include "engine/types/Callback.h"

namespace vistoro {

struct PropertyHintRest;

/// Whoever finds nothing for a while is shown the magnifier: counts the seconds in which the
/// player has done nothing, while no dialog covers the level.
class IdleHint : public engine::Tracked {
public:
    void Listen(); ///< once, for the whole run
    void Start(); ///< nothing when the settings have no such hint
    void Stop();

private:
    void OnPlayerActed(const PropertyHintRest&);
    void OnSecond();

    int idleSeconds = 0;
};

} // namespace vistoro
