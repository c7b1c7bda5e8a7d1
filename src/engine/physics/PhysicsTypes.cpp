#include "engine/physics/PhysicsTypes.h"

#include "engine/physics/Collider.h"
#include "engine/types/Type.h"

namespace engine {

void RegisterPhysicsTypes()
{
    TypeRegistry::Register<BoxCollider>();
    TypeRegistry::Register<CircleCollider>();
}

} // namespace engine
