#include "store/ADImpressionConfig.h"

#include "engine/types/Type.h"

namespace vistoro {

void ADImpressionConfig::Describe(engine::Type<ADImpressionConfig>& type)
{
    type.Attribute(RemoteConfigAttribute());
    type.Field("enable", &ADImpressionConfig::enable);
}

} // namespace vistoro
