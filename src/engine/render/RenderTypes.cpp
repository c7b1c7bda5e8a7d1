#include "engine/render/RenderTypes.h"

#include "engine/render/Camera.h"
#include "engine/render/ParticleEmitter.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/types/Type.h"

namespace engine {

void RegisterRenderTypes()
{
    TypeRegistry::Register<Camera>();
    TypeRegistry::Register<Look>();
    TypeRegistry::Register<SpriteRenderer>();
    TypeRegistry::Register<ParticleEmitter>();
}

} // namespace engine
