#include "props/HourglassesProp.h"

#include "engine/types/Type.h"

namespace vistoro {

void HourglassesProp::Describe(engine::Type<HourglassesProp>& type)
{
    type.Base<PropBase>();
}

} // namespace vistoro
