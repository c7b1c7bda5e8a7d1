#include "core/UISetting.h"

#include "engine/types/Type.h"
#include "engine/ui/CanvasGroup.h"

namespace vistoro {

void UISetting::Describe(engine::Type<UISetting>& type)
{
    type.Base<Component>();
}

void UISetting::OnStart()
{
    GetObject().AddComponent<engine::HitTester>();
}

} // namespace vistoro
