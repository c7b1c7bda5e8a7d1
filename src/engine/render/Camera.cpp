#include "engine/render/Camera.h"

#include "engine/types/Type.h"

namespace engine {

void Camera::Describe(Type<Camera>& type)
{
    type.Base<Component>();
    type.Field("size", &Camera::size);
    type.Field("showsInterface", &Camera::showsInterface);
}

Ref<Camera> Camera::Interface()
{
    return {};
}
Vector3 Camera::ScreenToWorld(Vector2 pixel) const
{
    return { pixel.x, pixel.y };
}

} // namespace engine
