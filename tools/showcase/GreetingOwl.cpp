/*
 * Plays one animation by name on track 1 of the SkeletonGraphic it looks up anew at each call of
 * Wave.
 */
#include "showcase/GreetingOwl.h"

#include "engine/anim/SkeletonGraphic.h"
#include "engine/types/Type.h"

namespace showcase {

using namespace engine;

void GreetingOwl::Describe(Type<GreetingOwl>& type)
{
    type.Base<Component>();
    type.Operation("Wave", &GreetingOwl::Wave);
}

void GreetingOwl::Wave()
{
    constexpr int AboveBreathing = 1;
    GetComponent<SkeletonGraphic>()->Play(AboveBreathing, "wave", false);
}

} // namespace showcase
