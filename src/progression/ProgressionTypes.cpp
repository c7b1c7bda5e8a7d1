#include "progression/ProgressionTypes.h"

#include "engine/types/Type.h"
#include "progression/EnergySystem.h"
#include "progression/EventsTipView.h"
#include "progression/MatchTouch.h"
#include "progression/MatchTutorialView.h"
#include "progression/NewRadarAndGlassGuide.h"
#include "progression/NewUserGuideView.h"
#include "progression/cards/CollectionCard.h"
#include "progression/cards/CollectionSchedule.h"
#include "progression/cards/WhereIsCollectionView.h"

namespace vistoro {

void RegisterProgressionTypes()
{
    engine::TypeRegistry::Register<EnergySystem>();
    engine::TypeRegistry::Register<EventsTipView>();
    engine::TypeRegistry::Register<MatchTouch>();
    engine::TypeRegistry::Register<MatchTutorialView>();
    engine::TypeRegistry::Register<NewRadarAndGlassGuide>();
    engine::TypeRegistry::Register<NewUserGuideView>();

    engine::TypeRegistry::Register<CollectionCard>();
    engine::TypeRegistry::Register<SeasonCard>();
    engine::TypeRegistry::Register<CollectionSchedule>();
    engine::TypeRegistry::Register<WhereIsCollectionView>();
}

} // namespace vistoro
