#include "widgets/RotateSelf.h"

#include "engine/app/Clock.h"
#include "engine/types/Type.h"

namespace vistoro {

void RotateSelf::Describe(engine::Type<RotateSelf>& type)
{
    type.Base<Component>();
    type.Field("speed", &RotateSelf::speed);
    type.Field("_isRotate", &RotateSelf::isRotate);
}

void RotateSelf::SetRotate(bool value)
{
    isRotate = value;
    GetObject().SetActive(value);
}

void RotateSelf::OnUpdate()
{
    if (isRotate) {
        const engine::Vector3 angles = GetTransform().LocalAngles();
        GetTransform().SetLocalAngles(angles + engine::Vector3 { 0, 0, speed * engine::Clock::UnscaledStep() });
    }
}

} // namespace vistoro
