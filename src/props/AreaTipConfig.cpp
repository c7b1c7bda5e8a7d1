#include "props/AreaTipConfig.h"

#include "engine/types/Type.h"

namespace vistoro {

void AreaTipConfig::Describe(engine::Type<AreaTipConfig>& type)
{
    type.Attribute(RemoteConfigAttribute());
    type.Field("enable", &AreaTipConfig::enable);
    type.Field("is_open_area_tip", &AreaTipConfig::is_open_area_tip);
    type.Field("is_open_area_tip_guide", &AreaTipConfig::is_open_area_tip_guide);
    type.Field("area_tip_guide_unlock_find_count", &AreaTipConfig::area_tip_guide_unlock_find_count);
}

} // namespace vistoro
