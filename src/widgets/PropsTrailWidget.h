#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Image;
class ParticleEmitter;
class Sprite;
} // namespace engine

namespace vistoro {

/// A pooled copy of a reward's icon, on its way to where the reward is counted.
class PropsTrailWidget : public engine::Component {
public:
    static void Describe(engine::Type<PropsTrailWidget>& type);

    /// `duration`: seconds until it has arrived; so long does its trail last.
    void SetIcon(const engine::Ref<engine::Sprite>& iconSprite, engine::Vector2 size, float duration);
    void HideIcon(); ///< the trail stays

private:
    engine::Ref<engine::Image> icon;
    engine::Ref<engine::ParticleEmitter> psTime;
};

} // namespace vistoro
