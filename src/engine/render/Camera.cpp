#include "engine/render/Camera.h"

#include "engine/app/App.h"
#include "engine/render/Screen.h"
#include "engine/types/Type.h"

#include <algorithm>

namespace engine {

namespace {

struct CameraState {
    std::vector<Ref<Camera>> enabled; // the oldest first
    Ref<Camera> interface;
};

} // namespace

void Camera::Describe(Type<Camera>& type)
{
    type.Base<Component>();
    type.Field("size", &Camera::size);
}

void Camera::OnEnable()
{
    PerRun<CameraState>().enabled.emplace_back(this);
}

void Camera::OnDisable()
{
    std::erase_if(
        PerRun<CameraState>().enabled, [this](const Ref<Camera>& camera) { return !camera || camera == this; });
}

Ref<Camera> Camera::Main()
{
    for (const Ref<Camera>& camera : PerRun<CameraState>().enabled) {
        if (camera && camera->GetObject().Tag() == "MainCamera") {
            return camera;
        }
    }
    return {};
}

Ref<Camera> Camera::Interface()
{
    Ref<Camera>& camera = PerRun<CameraState>().interface;
    if (!camera) {
        const Ref<Object> object = Object::Create("InterfaceCamera");
        object->KeepAlive();
        camera = object->AddComponent<Camera>();
    }
    return camera;
}

float Camera::PixelsPerUnit() const
{
    constexpr float Smallest = 1e-6f; // a size of 0 shows nothing, but converts to finite numbers
    return static_cast<float>(Screen::Height()) / (2 * std::max(size, Smallest));
}

Affine Camera::ToScreen() const
{
    const float scale = PixelsPerUnit();
    const Vector2 middle = Screen::Size() / 2, place = GetTransform().Position().XY() * scale;
    return { scale, 0, 0, scale, middle.x - place.x, middle.y - place.y };
}

Vector3 Camera::ScreenToWorld(Vector2 pixel) const
{
    return (pixel - Screen::Size() / 2) / PixelsPerUnit() + GetTransform().Position().XY();
}

Vector2 Camera::WorldToScreen(const Vector3& point) const
{
    return (point.XY() - GetTransform().Position().XY()) * PixelsPerUnit() + Screen::Size() / 2;
}

Ray Camera::ScreenToRay(Vector2 pixel) const
{
    return { { ScreenToWorld(pixel).XY(), GetTransform().Position().z }, { 0, 0, 1 } };
}

Rect Camera::VisibleArea() const
{
    const Vector2 extent = Screen::Size() / PixelsPerUnit(), middle = GetTransform().Position().XY();
    return { middle.x - extent.x / 2, middle.y - extent.y / 2, extent.x, extent.y };
}

} // namespace engine
