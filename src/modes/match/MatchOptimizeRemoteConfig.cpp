#include "modes/match/MatchOptimizeRemoteConfig.h"

#include "engine/types/Type.h"

namespace vistoro {

void MatchOptimizeRemoteConfig::Describe(engine::Type<MatchOptimizeRemoteConfig>& type)
{
    type.Attribute(RemoteConfigAttribute());
    type.Field("hold_num_match", &MatchOptimizeRemoteConfig::hold_num_match).Range(0, 8);
}

} // namespace vistoro
