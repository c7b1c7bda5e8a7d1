#include "data/SubscriptionShowStyleConfig.h"

#include "data/GameConfig.h"
#include "engine/types/Type.h"

namespace vistoro {

void SubscriptionShowStyleConfig::Describe(engine::Type<SubscriptionShowStyleConfig>& type)
{
    type.Attribute(RemoteConfigAttribute());
    type.Field("show_style", &SubscriptionShowStyleConfig::show_style);
}

bool SubscriptionShowStyleConfig::IsShowSubscriptionPopView()
{
    return GameConfig::GetConfig<SubscriptionShowStyleConfig>()->show_style == 1;
}

} // namespace vistoro
