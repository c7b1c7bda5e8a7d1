#include "level/EliminateManager.h"

#include "engine/types/Type.h"

namespace vistoro {

void EliminateManager::Describe(engine::Type<EliminateManager>& type)
{
    type.Base<ComponentSingletonBase>();
    type.Attribute(ComponentSingletonAttribute(EComponentSingletonType::ExitsInScene));
}

} // namespace vistoro
