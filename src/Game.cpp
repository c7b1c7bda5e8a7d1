#include "Game.h"

#include "core/CoreTypes.h"
#include "engine/app/EngineTypes.h"
#include "home/HomeTypes.h"
#include "level/LevelTypes.h"
#include "level_screens/LevelScreenTypes.h"
#include "showcase/ShowcaseTypes.h"
#include "widgets/WidgetTypes.h"

namespace vistoro {

void RegisterGameTypes()
{
    engine::RegisterEngineTypes();
    RegisterCoreTypes();
    RegisterWidgetTypes();
    RegisterLevelTypes();
    RegisterLevelScreenTypes();
    RegisterHomeTypes();
    showcase::RegisterShowcaseTypes();
}

engine::AppOptions GameOptions()
{
    RegisterGameTypes();

    engine::AppOptions options;
    options.title = "Vistoro";
    options.firstScene = "Showcase";
    return options;
}

} // namespace vistoro
