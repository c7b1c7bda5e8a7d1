#include "widgets/EffecrManager.h"

#include "engine/types/Type.h"

namespace vistoro {

void EffecrManager::Describe(engine::Type<EffecrManager>& type)
{
    type.Base<ComponentSingletonBase>();
    type.Attribute(ComponentSingletonAttribute(EComponentSingletonType::ExitsInScene));
}

} // namespace vistoro
