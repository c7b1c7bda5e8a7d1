#pragma once

#include "engine/scene/Component.h"

namespace engine {

class Camera;

/// A flat shape that a tap can hit. It follows its object at once and keeps
/// working while the object's sprite is hidden; disabled, or on an inactive
/// object, it is not there.
class Collider : public Component {
public:
    static void Describe(Type<Collider>& type);

    /// Distance from a point of the world to the outline, seen from the front; 0 inside.
    virtual float DistanceTo(Vector2 point) const = 0;

    void OnEnable() override;
    void OnDisable() override;
};

/// A rectangle in the object's own units.
class BoxCollider : public Collider {
public:
    static void Describe(Type<BoxCollider>& type);

    Vector2 size { 1, 1 };
    Vector2 offset; ///< of the middle

    float DistanceTo(Vector2 point) const override;
};

/// A circle. On an object that is stretched it grows by the larger scale.
class CircleCollider : public Collider {
public:
    static void Describe(Type<CircleCollider>& type);

    float radius = 0.5f;
    Vector2 offset;

    float DistanceTo(Vector2 point) const override;
};

/// The one question that the game asks about shapes.
class Physics {
public:
    /// The first collider that a sphere meets on its way from the camera through
    /// this pixel of the screen, or none. Shapes are flat, so one right under the
    /// finger stops the sphere earlier than a neighbour at its rim. Equal stops go
    /// to the higher sorting order of the sprites on or below the object.
    static Ref<Collider> CastSphere(const Camera& camera, Vector2 pixel, float radius);
};

} // namespace engine
