#include "sdk/TalvoSDKInitConfig.h"

#include "engine/types/Format.h"

namespace Talvo {

std::string TalvoSDKInitConfig::ToString() const
{
    const auto text = [](bool flag) { return flag ? "True" : "False"; };
    const std::string frame = "------- Custom InitConfig -------\n";
    return frame + engine::Format("\t  UseCustomConsent: {}\n", text(UseCustomConsent))
        + engine::Format("\t  AutoLoadWhenAdsReady: {}\n", text(AutoLoadWhenAdsReady))
        + engine::Format("\t  IAPEnabled: {}\n", text(IAPEnabled))
        + engine::Format("\t  AutoNotificationPermission: {}\n", text(AutoNotificationPermission))
        + engine::Format("\t  AutoRecordFinishedLevels: {}\n", text(AutoRecordFinishedLevels))
        + "\t  CustomServiceKey: " + CustomServiceKey + "\n\t  BannerBackgroundColor: " + BannerBackgroundColor + "\n"
        + engine::Format("\t  IsBuyNoAds: {}\n", text(IsBuyNoAds))
        + engine::Format("\t  DebugMode: {}\n", text(DebugMode))
        + engine::Format("\t  DefaultRemote: Count: {}\n", DefaultRemoteData.size()) + frame;
}

} // namespace Talvo
