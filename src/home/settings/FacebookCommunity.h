#pragma once

#include "data/RemoteConfig.h"

namespace vistoro {

/// The popup that leads to the game's social page.
class FacebookCommunity : public RemoteConfig<FacebookCommunity> {
public:
    static void Describe(engine::Type<FacebookCommunity>& type);

    int level_limite = 0; ///< main level
    int gap_days = 0;
    int max_times = 0;
    int coin_gift = 0; ///< for a visit
    int cut_time = 0; ///< milliseconds that count as one

    std::string remoteKey() const override { return "facebook_community"; }
    void OnInitDefaultValue() override;
};

} // namespace vistoro
