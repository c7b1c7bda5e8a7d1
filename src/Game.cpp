#include "Game.h"

#include "content/ContentTypes.h"
#include "core/CoreTypes.h"
#include "data/GameConfig.h"
#include "debug/DebugTypes.h"
#include "debug/DeveloperOptions.h"
#include "engine/app/EngineTypes.h"
#include "home/HomeTypes.h"
#include "hud/HudTypes.h"
#include "level/LevelTypes.h"
#include "modes/ModeTypes.h"
#include "progression/ProgressionTypes.h"
#include "props/PropTypes.h"
#include "rating/RatingTypes.h"
#include "sdk/SdkTypes.h"
#include "sdk/runtime/analytics/CrashlyticsAgent.h"
#include "start/StartTypes.h"
#include "store/StoreTypes.h"
#include "widgets/WidgetTypes.h"

namespace vistoro {

namespace {

void BeginGame()
{
    Talvo::CrashlyticsAgent::Init(); // first of all: whoever crashes at the start has nobody else to tell
    GameConfig::InitGameConfig();
}

} // namespace

void RegisterGameTypes()
{
    engine::RegisterEngineTypes();
    Talvo::RegisterSdkTypes();
    RegisterRemoteConfigs();
    RegisterCoreTypes();
    RegisterContentTypes();
    RegisterStartTypes();
    RegisterWidgetTypes();
    RegisterLevelTypes();
    RegisterPropTypes();
    RegisterHudTypes();
    RegisterModeTypes();
    RegisterRatingTypes();
    RegisterHomeTypes();
    RegisterProgressionTypes();
    RegisterStoreTypes();
    RegisterDebugTypes();
}

engine::AppOptions GameOptions()
{
    RegisterGameTypes();

    engine::AppOptions options;
    options.title = "Vistoro";
    options.icon = "window/icon";
    options.background = { 0.06f, 0.2f, 0.26f, 1 }; // a dark sea
    options.firstScene = "Splash";
    options.beforeFirstScene = &BeginGame;
    options.afterFirstScene = &RegisterDeveloperOptions;
    return options;
}

} // namespace vistoro
