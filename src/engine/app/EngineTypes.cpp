#include "engine/app/EngineTypes.h"

#include "engine/anim/AnimTypes.h"
#include "engine/audio/AudioTypes.h"
#include "engine/physics/PhysicsTypes.h"
#include "engine/render/RenderTypes.h"
#include "engine/scene/SceneTypes.h"
#include "engine/text/TextTypes.h"
#include "engine/ui/UiTypes.h"

namespace engine {

void RegisterEngineTypes()
{
    RegisterSceneTypes();
    RegisterUiTypes();
    RegisterAnimTypes();
    RegisterAudioTypes();
    RegisterRenderTypes();
    RegisterPhysicsTypes();
    RegisterTextTypes();
}

} // namespace engine
