#include "Game.h"

#include "core/CoreTypes.h"
#include "debug/SROptions.h"
#include "engine/app/EngineTypes.h"
#include "home/HomeTypes.h"
#include "level/LevelTypes.h"
#include "level_screens/LevelScreenTypes.h"
#include "sdk/SdkTypes.h"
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
    Talvo::RegisterSdkTypes();
    showcase::RegisterShowcaseTypes();
}

engine::AppOptions GameOptions()
{
    RegisterGameTypes();

    engine::AppOptions options;
    options.title = "Vistoro";
    options.firstScene = "Showcase";
    options.afterFirstScene = SROptions::OnStartup;
    return options;
}

} // namespace vistoro
