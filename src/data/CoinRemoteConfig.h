#pragma once

#include "data/RemoteConfig.h"

namespace vistoro {

/// The coin levels.
class CoinRemoteConfig : public RemoteConfig<CoinRemoteConfig> {
public:
    static void Describe(engine::Type<CoinRemoteConfig>& type);

    int findit_pass_count = 1; ///< passes of a map for one visit
    int match_pass_count = 1;
    int once_coin_show_count = 170; ///< single coins
    int many_coin_show_count = 10; ///< stacks
    int one_coin_value = 1;
    int many_coin_value = 3;
    int coin_level_time = 120; ///< seconds

    std::string remoteKey() const override { return "coin_config"; }
    void OnInitDefaultValue() override { }
};

} // namespace vistoro
