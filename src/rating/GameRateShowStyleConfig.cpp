#include "rating/GameRateShowStyleConfig.h"

#include "data/GameConfig.h"
#include "engine/types/Type.h"

namespace vistoro {

void GameRateShowStyleConfig::Describe(engine::Type<GameRateShowStyleConfig>& type)
{
    type.Attribute(RemoteConfigAttribute());
    type.Field("show_style", &GameRateShowStyleConfig::show_style);
}

bool GameRateShowStyleConfig::IsShowRateOptimization()
{
    return GameConfig::GetConfig<GameRateShowStyleConfig>()->show_style == 1;
}

} // namespace vistoro
