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

    void OnFetchConfigSuccess() override; ///< a new day counts anew

    void AddInterNum() const; ///< one more ad was seen
    static bool CheckCanShowPopup(); ///< enough of them for an offer

    // Kept on this device since the last new day.
    static int SeeInterNum();
    static void SetSeeInterNum(int count);
    static bool HasSeePopup();
    static void SetHasSeePopup(bool value);
};

} // namespace vistoro
