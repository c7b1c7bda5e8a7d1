#include "data/CompassConfig.h"

#include "engine/types/Type.h"

namespace vistoro {

void CompassConfig::Describe(engine::Type<CompassConfig>& type)
{
    type.Attribute(RemoteConfigAttribute());
    type.Field("enable", &CompassConfig::enable);
    type.Field("duration_time", &CompassConfig::duration_time).Range(1, 3600);
    type.Field("is_open_compass", &CompassConfig::is_open_compass);
    type.Field("is_open_compass_guide", &CompassConfig::is_open_compass_guide);
    type.Field("compass_guide_unlock_find_count", &CompassConfig::compass_guide_unlock_find_count);
    type.Field("gift_compass_count", &CompassConfig::gift_compass_count).Range(0, 100);
    type.Field("green_circle_use_times", &CompassConfig::green_circle_use_times);
    type.Field("free_compass_count", &CompassConfig::free_compass_count);
}

} // namespace vistoro
