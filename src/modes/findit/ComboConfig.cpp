#include "modes/findit/ComboConfig.h"

#include "engine/types/Type.h"

namespace vistoro {

void ComboConfig::Describe(engine::Type<ComboConfig>& type)
{
    type.Attribute(RemoteConfigAttribute());
    type.Field("open_function", &ComboConfig::open_function);
}

void ComboConfig::OnInitDefaultValue()
{
    open_function = 1;
}

} // namespace vistoro
