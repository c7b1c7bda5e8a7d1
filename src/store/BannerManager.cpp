#include "store/BannerManager.h"

#include "engine/types/Type.h"

namespace vistoro {

void BannerManager::Describe(engine::Type<BannerManager>& type)
{
    type.Base<ComponentSingletonBase>();
    type.Attribute(ComponentSingletonAttribute(EComponentSingletonType::ExitsInScene));
}

} // namespace vistoro
