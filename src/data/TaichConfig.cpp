#include "data/TaichConfig.h"

#include "engine/types/Type.h"

namespace vistoro {

void TaichConfig::Describe(engine::Type<TaichConfig>& type)
{
    type.Attribute(RemoteConfigAttribute());
    type.Field("enable", &TaichConfig::enable);
    type.Field("value", &TaichConfig::value);
}

void TaichConfig::OnInitDefaultValue()
{
    enable = true;
    value = 0.2;
}

} // namespace vistoro
