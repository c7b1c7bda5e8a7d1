#include "engine/scene/SceneTypes.h"

#include "engine/scene/ObjectPool.h"
#include "engine/types/Type.h"

namespace engine {

void RegisterSceneTypes()
{
    TypeRegistry::Register<ObjectPool>();
}

} // namespace engine
