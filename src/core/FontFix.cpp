#include "core/FontFix.h"

#include "engine/types/Type.h"

namespace vistoro {

void FontFix::Describe(engine::Type<FontFix>& type)
{
    type.Base<engine::Component>();
}

} // namespace vistoro
