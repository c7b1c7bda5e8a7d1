#include "props/PropTypes.h"

#include "engine/types/Type.h"
#include "props/MagnifiersProp.h"
#include "props/PropBar.h"

namespace vistoro {

void RegisterPropTypes()
{
    engine::TypeRegistry::Register<PropBar>();
    engine::TypeRegistry::Register<MagnifiersProp>();
}

} // namespace vistoro
