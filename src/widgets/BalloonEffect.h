#pragma once

#include "engine/scene/Component.h"

namespace engine {
class ParticleEmitter;
class Template;
} // namespace engine

namespace vistoro {

/// A balloon bursts into shreds of its own colour. Bursts are used again once they are over.
class BalloonEffect : public engine::Component {
public:
    static void Describe(engine::Type<BalloonEffect>& type);

    /// What bursts are made from. The game sets it at the start.
    static void SetTemplate(const engine::Ref<engine::Template>& source);
    static void ShowEffect(const engine::Vector3& pos, const engine::Color& color); ///< a point of the picture

private:
    static engine::Ref<BalloonEffect> TakeIdle();
    static engine::Task<> ReturnLater(engine::Ref<BalloonEffect> burst);

    engine::Ref<engine::ParticleEmitter> particleSystem1, particleSystem2, particleSystem3, particleSystem4;
};

} // namespace vistoro
