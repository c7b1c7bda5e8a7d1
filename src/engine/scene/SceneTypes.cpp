#include "engine/scene/SceneTypes.h"

#include "engine/scene/ObjectPool.h"

namespace engine {

void RegisterSceneTypes()
{
    TypeRegistry::Register<ObjectPool>();
}

} // namespace engine
