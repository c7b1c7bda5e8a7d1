#pragma once

#include "engine/scene/Component.h"

#include <vector>

namespace engine {
class ParticleEmitter;
}

namespace vistoro {

/// Hides a closed quarter of a picture, and goes when it opens. The particles on it go one
/// after the other, each when it likes.
class AreaCover : public engine::Component {
public:
    static void Describe(engine::Type<AreaCover>& type);

protected:
    static constexpr double PauseBefore = 0.5; // seconds; the player has just been told

    engine::Task<> WaitToOpen() const; ///< the pause; then it is heard
    /// Each begins between both moments (seconds from now).
    void FadeParticles(float earliest, float latest);

    std::vector<engine::Ref<engine::ParticleEmitter>> _particleSystem;
    float startFailTime = 0; // seconds that all particles wait
    float otherFailTime = 0; // seconds that each takes to fade
};

} // namespace vistoro
