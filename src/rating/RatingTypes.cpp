#include "rating/RatingTypes.h"

#include "engine/types/Type.h"
#include "rating/RateView.h"

namespace vistoro {

void RegisterRatingTypes()
{
    engine::TypeRegistry::Register<RateView>();
    engine::TypeRegistry::Register<RateViewOptimization>();
}

} // namespace vistoro
