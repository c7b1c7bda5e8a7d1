#pragma once

#include "data/RemoteConfig.h"

namespace vistoro {

/// The offer to buy off the ads.
class NoADPopupConfig : public RemoteConfig<NoADPopupConfig> {
public:
    static void Describe(engine::Type<NoADPopupConfig>& type);

    bool enable = true;
    int inter_num = 3; ///< ads seen before it

    std::string remoteKey() const override { return "zq_no_ad_popup"; }
    void OnInitDefaultValue() override { }

    void AddInterNum() const; ///< one more ad was seen
};

} // namespace vistoro
