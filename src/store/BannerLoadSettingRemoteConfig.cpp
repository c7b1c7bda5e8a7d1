#include "store/BannerLoadSettingRemoteConfig.h"

#include "engine/types/Type.h"

namespace vistoro {

void BannerLoadSettingRemoteConfig::Describe(engine::Type<BannerLoadSettingRemoteConfig>& type)
{
    type.Attribute(RemoteConfigAttribute());
    type.Field("function_open", &BannerLoadSettingRemoteConfig::function_open);
    type.Field("time_out", &BannerLoadSettingRemoteConfig::time_out);
}

} // namespace vistoro
