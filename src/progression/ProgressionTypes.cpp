#include "progression/ProgressionTypes.h"

#include "engine/types/Type.h"
#include "progression/EnergySystem.h"

namespace vistoro {

void RegisterProgressionTypes()
{
    engine::TypeRegistry::Register<EnergySystem>();
}

} // namespace vistoro
