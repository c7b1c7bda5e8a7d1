/*
 * Enters two asset types and two components into the registry; their nested structs are not
 * registered here.
 */
#include "engine/anim/AnimTypes.h"

#include "engine/anim/Animator.h"
#include "engine/anim/SkeletonGraphic.h"
#include "engine/types/Type.h"

namespace engine {

void RegisterAnimTypes()
{
    TypeRegistry::Register<AnimationClip>();
    TypeRegistry::Register<Animator>();
    TypeRegistry::Register<SkeletonData>();
    TypeRegistry::Register<SkeletonGraphic>();
}

} // namespace engine
