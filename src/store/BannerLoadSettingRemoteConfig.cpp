#include "store/BannerLoadSettingRemoteConfig.h"

#include "core/EventMgr.h"
#include "engine/types/Type.h"

namespace vistoro {

void BannerLoadSettingRemoteConfig::Describe(engine::Type<BannerLoadSettingRemoteConfig>& type)
{
    type.Attribute(RemoteConfigAttribute());
    type.Field("function_open", &BannerLoadSettingRemoteConfig::function_open);
    type.Field("time_out", &BannerLoadSettingRemoteConfig::time_out).Range(0, 3600);
}

void BannerLoadSettingRemoteConfig::OnFetchConfigSuccess()
{
    EventMgr::Instance().Raise(OnBannerLoadSettingRemoteConfigFetchConfigSuccessEvent());
}

void BannerLoadSettingRemoteConfig::OnCheatChangeConfig()
{
    function_open = true;
    time_out = 30;
}

} // namespace vistoro
