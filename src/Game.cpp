#include "Game.h"

#include "engine/app/EngineTypes.h"
#include "showcase/ShowcaseTypes.h"

namespace vistoro {

void RegisterGameTypes()
{
    engine::RegisterEngineTypes();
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
