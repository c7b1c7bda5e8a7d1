#include "data/InterstitialConfig.h"

#include "core/CoreEvents.h"
#include "core/EventMgr.h"
#include "data/GameConfig.h"
#include "data/PlayerDataMgr.h"
#include "engine/storage/Preferences.h"
#include "engine/types/Type.h"
#include "sdk/runtime/ads/ADServiceBase.h"
#include "services/TalvoSDKService.h"

namespace vistoro {

using engine::Preferences;

namespace {

constexpr const char* NoBannerKey = "hasNoBanner";

}

void InterstitialConfig::Describe(engine::Type<InterstitialConfig>& type)
{
    type.Attribute(RemoteConfigAttribute());
    type.Field("new_user_time", &InterstitialConfig::new_user_time).Range(0, 1'000'000'000);
    type.Field("no_find_delay", &InterstitialConfig::no_find_delay).Range(0, 86400);
    type.Field("inter_cold", &InterstitialConfig::inter_cold).Range(1, 86400);
    type.Field("delay_count", &InterstitialConfig::delay_count);
    type.Field("enable_remove_banner", &InterstitialConfig::enable_remove_banner);
    type.Field("enable_click_error", &InterstitialConfig::enable_click_error);
}

void InterstitialConfig::OnFetchConfigSuccess()
{
    if (enable_remove_banner && PlayerDataMgr::Instance().IsNoAD()) {
        Talvo::ADServiceBase::Instance().HideBanner();
        EventMgr::Instance().Raise(UpdateBannerHeightEvent());
    }
}

bool InterstitialConfig::IsRemoveInter()
{
    return PlayerDataMgr::Instance().IsNoAD() || TalvoSDKService::Instance().IsSubscribed();
}

bool InterstitialConfig::IsRemoveBanner()
{
    const bool isRemoved = GameConfig::GetConfig<InterstitialConfig>()->enable_remove_banner && IsRemoveInter();
    if (!PlayerDataMgr::Instance().IsNoAD()) {
        return isRemoved;
    }
    // It was sold for good: whoever was ever spared the banner stays so, whatever the settings say later.
    if (isRemoved && !Preferences::GetBool(NoBannerKey)) {
        Preferences::SetBool(NoBannerKey, true);
    }
    return Preferences::GetBool(NoBannerKey);
}

} // namespace vistoro
