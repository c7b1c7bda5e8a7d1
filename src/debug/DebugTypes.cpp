/*
 * Hands the debug classes to the engine's type registry by type; no object of them is created
 * here.
 */
#include "debug/DebugTypes.h"

#include "debug/CheatLevelADShow.h"
#include "debug/DebugEntry.h"
#include "debug/OneClickButtons.h"
#include "engine/types/Type.h"

namespace vistoro {

void RegisterDebugTypes()
{
    using engine::TypeRegistry;
    TypeRegistry::Register<CheatLevelADShow>();
    TypeRegistry::Register<DebugEntry>();
    TypeRegistry::Register<OneClickButtons>();
}

} // namespace vistoro
