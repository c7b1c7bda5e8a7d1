#include "level_screens/LevelScreenTypes.h"

#include "engine/types/Type.h"
#include "level_screens/LoadingView.h"

namespace vistoro {

void RegisterLevelScreenTypes()
{
    engine::TypeRegistry::Register<LoadingView>();
}

} // namespace vistoro
