#include "props/CompassUIModel.h"

#include "data/CompassConfig.h"
#include "data/FirstMap.h"
#include "data/GameConfig.h"
#include "engine/storage/Preferences.h"

namespace vistoro {

namespace {

constexpr const char* UseCountKey = "GetCompassUseCount";

} // namespace

bool CompassUIModel::IsActiveCompass(int findCount)
{
    const auto config = GameConfig::GetConfig<CompassConfig>();
    return config->is_open_compass && !FirstMap::Id().empty()
        && (FirstMap::IsPassed() || findCount >= config->compass_guide_unlock_find_count
            || engine::Preferences::GetBool(GuideKey)); // the settings may ask for more finds since
}

bool CompassUIModel::IsTrigerGuidePoint(int findCount)
{
    const auto config = GameConfig::GetConfig<CompassConfig>();
    return config->is_open_compass && !FirstMap::Id().empty() && !FirstMap::IsPassed()
        && findCount == config->compass_guide_unlock_find_count;
}

bool CompassUIModel::CompassIsFree()
{
    return GetCompassUsedCount() < GameConfig::GetConfig<CompassConfig>()->free_compass_count;
}

bool CompassUIModel::CompassIsShowGreenCircle()
{
    return GetCompassUsedCount() < GameConfig::GetConfig<CompassConfig>()->green_circle_use_times;
}

int CompassUIModel::GetCompassUsedCount()
{
    return engine::Preferences::GetInt(UseCountKey);
}

void CompassUIModel::UsedCompassCounting()
{
    engine::Preferences::SetInt(UseCountKey, GetCompassUsedCount() + 1);
}

} // namespace vistoro
