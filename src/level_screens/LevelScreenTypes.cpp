#include "level_screens/LevelScreenTypes.h"

#include "engine/types/Type.h"
#include "level_screens/LevelPauseView.h"
#include "level_screens/findit/ComboViewUI.h"
#include "level_screens/findit/LevelView.h"
#include "level_screens/findit/NewAreaUnlockView.h"
#include "level_screens/findit/TreasureItemsBarUI.h"
#include "level_screens/widgets/ClickedSuccess.h"
#include "level_screens/widgets/ClickedSuccessLabel.h"
#include "level_screens/widgets/CollectTip.h"
#include "level_screens/widgets/LevelBanner.h"

namespace vistoro {

void RegisterLevelScreenTypes()
{
    using engine::TypeRegistry;
    TypeRegistry::Register<LevelBanner>();
    TypeRegistry::Register<ClickedSuccess>();
    TypeRegistry::Register<ClickedSuccessLabel>();
    TypeRegistry::Register<CollectTip>();
    TypeRegistry::Register<TreasureItemsUI>();
    TypeRegistry::Register<TreasureItemsBarUI>();
    TypeRegistry::Register<ComboViewUI>();

    TypeRegistry::Register<LevelPauseView>();
    TypeRegistry::Register<LevelView>();
    TypeRegistry::Register<NewAreaUnlockView>();
}

} // namespace vistoro
