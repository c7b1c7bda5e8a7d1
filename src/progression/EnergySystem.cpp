#include "progression/EnergySystem.h"

#include "engine/types/Type.h"

namespace vistoro {

void EnergySystem::Describe(engine::Type<EnergySystem>& type)
{
    type.Base<ComponentSingletonBase>();
    type.Attribute(ComponentSingletonAttribute(EComponentSingletonType::ExitsInScene));
}

} // namespace vistoro
