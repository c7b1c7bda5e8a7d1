#include "hud/HudTypes.h"

#include "engine/types/Type.h"
#include "hud/ClickedSuccess.h"
#include "hud/ClickedSuccessLabel.h"
#include "hud/CollectShowBigImageTip.h"
#include "hud/CollectTip.h"
#include "hud/EventsProgressCircle.h"
#include "hud/LevelBanner.h"
#include "hud/LevelClock.h"
#include "hud/LevelEndBackView.h"
#include "hud/LevelPauseView.h"
#include "hud/MatchSelectPoint.h"
#include "hud/RewardControl.h"
#include "hud/TreasureItemsBarUI.h"

namespace vistoro {

void RegisterHudTypes()
{
    engine::TypeRegistry::Register<LevelBanner>();
    engine::TypeRegistry::Register<ClickedSuccess>();
    engine::TypeRegistry::Register<ClickedSuccessLabel>();
    engine::TypeRegistry::Register<CollectTip>();
    engine::TypeRegistry::Register<CollectShowBigImageTip>();
    engine::TypeRegistry::Register<RewardControl>();
    engine::TypeRegistry::Register<TreasureItemsUI>();
    engine::TypeRegistry::Register<TreasureItemsBarUI>();
    engine::TypeRegistry::Register<MatchSelectOnePoint>();
    engine::TypeRegistry::Register<MatchSelectPoint>();
    engine::TypeRegistry::Register<EventsProgressCircle>();
    engine::TypeRegistry::Register<LevelClock>();
    engine::TypeRegistry::Register<LevelPauseView>();
    engine::TypeRegistry::Register<LevelEndBackView>();
}

} // namespace vistoro
