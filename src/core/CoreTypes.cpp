#include "core/CoreTypes.h"

#include "core/AutoAdapterTextContentPanel.h"
#include "core/CoroutineTools.h"
#include "core/FontFix.h"
#include "core/GameForegroundCheck.h"
#include "core/ILPosition.h"
#include "core/Loom.h"
#include "core/MusicManager.h"
#include "core/SplashScene.h"
#include "engine/types/Type.h"

namespace vistoro {

void RegisterCoreTypes()
{
    using engine::TypeRegistry;
    TypeRegistry::Register<CoroutineTools>();
    TypeRegistry::Register<Loom>();
    TypeRegistry::Register<SplashScene>();
    TypeRegistry::Register<GameForegroundCheck>();
    TypeRegistry::Register<MusicManager>();
    TypeRegistry::Register<ILPosition>();
    TypeRegistry::Register<AutoAdapterTextContentPanel>();
    TypeRegistry::Register<FontFix>();
}

} // namespace vistoro
