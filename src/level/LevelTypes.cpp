#include "level/LevelTypes.h"

#include "engine/types/Type.h"
#include "level/ClosesWithLevel.h"
#include "level/EliminateManager.h"
#include "level/GameTouchManager.h"
#include "level/InteractionItem.h"
#include "level/LevelManager.h"
#include "level/LoadingView.h"
#include "level/PlaceSound.h"
#include "level/PopupWindowsMgr.h"
#include "level/UnlockAreaManager.h"
#include "level/UseMagnifier.h"

namespace vistoro {

void RegisterLevelTypes()
{
    engine::TypeRegistry::Register<GameTouchManager>();
    engine::TypeRegistry::Register<InteractionItem>();
    engine::TypeRegistry::Register<EliminateManager>();
    engine::TypeRegistry::Register<UnlockAreaManager>();
    engine::TypeRegistry::Register<LevelManager>();
    engine::TypeRegistry::Register<PopupWindowsMgr>();
    engine::TypeRegistry::Register<UseMagnifier>();
    engine::TypeRegistry::Register<LoadingView>();
    engine::TypeRegistry::Register<ClosesWithLevel>();
    engine::TypeRegistry::Register<PlaceSound>();
}

} // namespace vistoro
