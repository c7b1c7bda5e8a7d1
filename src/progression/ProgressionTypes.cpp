#include "progression/ProgressionTypes.h"

#include "engine/types/Type.h"
#include "progression/EnergySystem.h"
#include "progression/EventsTipView.h"
#include "progression/MatchTouch.h"
#include "progression/MatchTutorialView.h"
#include "progression/NewRadarAndGlassGuide.h"
#include "progression/NewUserGuideView.h"

namespace vistoro {

void RegisterProgressionTypes()
{
    engine::TypeRegistry::Register<EnergySystem>();
    engine::TypeRegistry::Register<EventsTipView>();
    engine::TypeRegistry::Register<MatchTouch>();
    engine::TypeRegistry::Register<MatchTutorialView>();
    engine::TypeRegistry::Register<NewRadarAndGlassGuide>();
    engine::TypeRegistry::Register<NewUserGuideView>();
}

} // namespace vistoro
