#include "level/UnlockAreaManager.h"

#include "engine/types/Type.h"

namespace vistoro {

void UnlockAreaManager::Describe(engine::Type<UnlockAreaManager>& type)
{
    type.Base<ComponentSingletonBase>();
    type.Attribute(ComponentSingletonAttribute(EComponentSingletonType::ExitsInScene));
}

} // namespace vistoro
