#pragma once

#include "core/GameEvent.h"
#include "data/RemoteConfig.h"

namespace vistoro {

/// The section below was fetched.
struct OnBannerLoadSettingRemoteConfigFetchConfigSuccessEvent : GameEvent { };

/// When the first banner may load.
class BannerLoadSettingRemoteConfig : public RemoteConfig<BannerLoadSettingRemoteConfig> {
public:
    static void Describe(engine::Type<BannerLoadSettingRemoteConfig>& type);

    bool function_open = false; ///< it waits for the full-screen ads
    int time_out = 30; ///< seconds, at most

    std::string remoteKey() const override { return "banner_load_setting_remote_config"; }
    void OnInitDefaultValue() override { }
    void OnFetchConfigSuccess() override;

protected:
    void OnCheatChangeConfig() override;
};

} // namespace vistoro
