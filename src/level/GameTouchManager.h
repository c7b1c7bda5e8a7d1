#pragma once

#include "core/ComponentSingleton.h"
#include "engine/types/Callback.h"

namespace engine {
class Collider;
}

namespace vistoro {

/// Turns touches on a level's picture into pans, zooms and taps.
class GameTouchManager : public ComponentSingleton<GameTouchManager> {
public:
    static void Describe(engine::Type<GameTouchManager>& type);

    /// A tap has hit this collider.
    engine::Event<const engine::Ref<engine::Collider>&> OnClickCollider;
};

} // namespace vistoro
