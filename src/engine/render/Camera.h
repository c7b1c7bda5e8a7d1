#pragma once

#include "engine/scene/Component.h"

namespace engine {

struct Ray {
    Vector3 origin;
    Vector3 direction { 0, 0, 1 };
};

/// An orthographic view of the world. `Size` is half the visible height in world
/// units. Conversions use the place and size of this very moment.
class Camera : public Component {
public:
    static void Describe(Type<Camera>& type);

    static Ref<Camera> Main(); ///< tag "MainCamera": pictures and items
    static Ref<Camera> Interface(); ///< views; at (0, 0), size 5, never moves

    float Size() const { return size; }
    void SetSize(float value) { size = value; }

    Vector3 ScreenToWorld(Vector2 pixel) const; ///< on the plane z = 0
    Vector2 WorldToScreen(const Vector3& point) const;
    Ray ScreenToRay(Vector2 pixel) const;
    /// From world units to pixels of the screen.
    Affine ToScreen() const;
    Rect VisibleArea() const; ///< world units

    void OnEnable() override;
    void OnDisable() override;

private:
    float PixelsPerUnit() const;

    float size = 5;
};

} // namespace engine
