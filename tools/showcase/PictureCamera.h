#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Camera;
class SpriteRenderer;
} // namespace engine

namespace showcase {

/// Moves the level camera over a picture: one finger pans, two fingers (or the wheel)
/// zoom around the point between them, and the picture glides on when it is let go.
/// It never shows anything beyond the picture's edges.
class PictureCamera : public engine::Component {
public:
    static void Describe(engine::Type<PictureCamera>& type);

    void OnUpdate() override;

private:
    void Drag();
    void Glide();
    void ZoomAround(engine::Vector2 pixel, float factor);
    void StayInside();

    engine::Ref<engine::SpriteRenderer> picture;
    float closest = 2; ///< the smallest camera size, in world units
    engine::Vector3 speed; ///< world units a second
};

} // namespace showcase
