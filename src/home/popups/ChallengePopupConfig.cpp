#include "home/popups/ChallengePopupConfig.h"

#include "engine/types/Type.h"

namespace vistoro {

void ChallengePopupConfig::Describe(engine::Type<ChallengePopupConfig>& type)
{
    type.Attribute(RemoteConfigAttribute());
    type.Field("is_open", &ChallengePopupConfig::is_open);
    type.Field("show_count", &ChallengePopupConfig::show_count);
}

} // namespace vistoro
