#pragma once

#include "data/RemoteConfig.h"

namespace vistoro {

/// The Match levels.
class MatchOptimizeRemoteConfig : public RemoteConfig<MatchOptimizeRemoteConfig> {
public:
    static void Describe(engine::Type<MatchOptimizeRemoteConfig>& type);

    int HoldNumMatch() const { return hold_num_match < 2 ? 1 : hold_num_match; }

    int hold_num_match = 3; ///< items that can be held at once

    std::string remoteKey() const override { return "match_optimize_remote_config"; }
    void OnInitDefaultValue() override { }
};

} // namespace vistoro
