#include "data/PropertyHintAnimationConfig.h"

#include "engine/types/Type.h"

namespace vistoro {

void PropertyHintAnimationConfig::Describe(engine::Type<PropertyHintAnimationConfig>& type)
{
    type.Attribute(RemoteConfigAttribute());
    type.Field("show_level_number", &PropertyHintAnimationConfig::show_level_number);
    type.Field("open_function", &PropertyHintAnimationConfig::open_function);
    type.Field("need_time", &PropertyHintAnimationConfig::need_time).Range(1, 86400);
    type.Field("animation_time", &PropertyHintAnimationConfig::animation_time).Range(1, 3600);
    type.Field("animation_interval", &PropertyHintAnimationConfig::animation_interval).Range(0, 3600);
}

} // namespace vistoro
