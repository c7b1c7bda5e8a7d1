#include "core/CoreTypes.h"

#include "core/CoroutineTools.h"
#include "core/Loom.h"
#include "engine/types/Type.h"

namespace vistoro {

void RegisterCoreTypes()
{
    engine::TypeRegistry::Register<CoroutineTools>();
    engine::TypeRegistry::Register<Loom>();
}

} // namespace vistoro
