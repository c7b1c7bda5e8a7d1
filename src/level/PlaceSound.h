#pragma once

#include "engine/scene/Component.h"

namespace engine {
class AudioSource;
}

namespace vistoro {

/// Gives a sound its place in the picture: it swells as the camera comes near, and the whole
/// picture seen from far is nearly silent.
class PlaceSound : public engine::Component {
public:
    static void Describe(engine::Type<PlaceSound>& type);

    void OnUpdate() override;

private:
    float reach = 15; // world units at which it is no longer heard
    engine::Ref<engine::AudioSource> source; // on the same object
    float volume = 0;
};

} // namespace vistoro
