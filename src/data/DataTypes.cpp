#include "data/DataTypes.h"

#include "core/QualityConfig.h"
#include "data/GameRateConfig.h"
#include "engine/types/Type.h"
#include "progression/EventsRemoteConfig.h"

namespace vistoro {

void RegisterRemoteConfigs()
{
    using engine::TypeRegistry;
    TypeRegistry::Register<EventsRemoteConfig>();
    TypeRegistry::Register<GameRateConfig>();
    TypeRegistry::Register<QualityConfig>();
}

} // namespace vistoro
