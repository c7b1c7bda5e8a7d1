#include "store/NoADPopupConfig.h"

#include "engine/types/Type.h"

namespace vistoro {

void NoADPopupConfig::Describe(engine::Type<NoADPopupConfig>& type)
{
    type.Attribute(RemoteConfigAttribute());
    type.Field("enable", &NoADPopupConfig::enable);
    type.Field("inter_num", &NoADPopupConfig::inter_num);
}

} // namespace vistoro
