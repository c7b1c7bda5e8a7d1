#include "props/PropTypes.h"

#include "engine/types/Type.h"
#include "props/HourglassesProp.h"
#include "props/MagnifiersProp.h"
#include "props/PropBar.h"

namespace vistoro {

void RegisterPropTypes()
{
    engine::TypeRegistry::Register<PropBar>();
    engine::TypeRegistry::Register<HourglassesProp>();
    engine::TypeRegistry::Register<MagnifiersProp>();
}

} // namespace vistoro
