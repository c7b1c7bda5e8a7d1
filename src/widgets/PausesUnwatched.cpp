#include "widgets/PausesUnwatched.h"

#include "engine/anim/Animator.h"
#include "engine/types/Type.h"

namespace vistoro {

void PausesUnwatched::Describe(engine::Type<PausesUnwatched>& type)
{
    type.Base<Component>();
}

void PausesUnwatched::OnUpdate()
{
    GetComponent<engine::Animator>()->SetEnabled(attention.Lasts());
}

} // namespace vistoro
