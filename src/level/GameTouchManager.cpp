#include "level/GameTouchManager.h"

#include "engine/types/Type.h"

namespace vistoro {

void GameTouchManager::Describe(engine::Type<GameTouchManager>& type)
{
    type.Base<ComponentSingletonBase>();
    type.Attribute(ComponentSingletonAttribute(EComponentSingletonType::ExitsInScene));
}

} // namespace vistoro
