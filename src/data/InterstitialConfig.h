#pragma once

#include "data/RemoteConfig.h"

namespace vistoro {

/// How often ads interrupt a level.
class InterstitialConfig : public RemoteConfig<InterstitialConfig> {
public:
    static void Describe(engine::Type<InterstitialConfig>& type);

    int new_user_time = 600; ///< seconds that new players are spared
    int no_find_delay = 0; ///< seconds more when nothing was found since the last one; 0: none
    int inter_cold = 90; ///< seconds between two ads
    int delay_count = 0; ///< delays in a row
    bool enable_remove_banner = true; ///< who has bought off the ads sees no banner either
    bool enable_click_error = false; ///< the ad waits for the next miss

    std::string remoteKey() const override { return "zq_inter_config"; }
    void OnInitDefaultValue() override { }
    void OnFetchConfigSuccess() override; ///< who has bought off the ads may lose the banner too

    static bool IsRemoveInter(); ///< the player has bought off the ads, or subscribes
    static bool IsRemoveBanner(); ///< whether this player is spared the banner
};

} // namespace vistoro
