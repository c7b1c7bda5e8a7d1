#include "data/CoinRemoteConfig.h"

#include "engine/types/Type.h"

namespace vistoro {

void CoinRemoteConfig::Describe(engine::Type<CoinRemoteConfig>& type)
{
    type.Attribute(RemoteConfigAttribute());
    type.Field("findit_pass_count", &CoinRemoteConfig::findit_pass_count).Range(1, 1000);
    type.Field("match_pass_count", &CoinRemoteConfig::match_pass_count).Range(1, 1000);
    type.Field("once_coin_show_count", &CoinRemoteConfig::once_coin_show_count).Range(1, 1000);
    type.Field("many_coin_show_count", &CoinRemoteConfig::many_coin_show_count).Range(0, 1000);
    type.Field("one_coin_value", &CoinRemoteConfig::one_coin_value).Range(1, 1000);
    type.Field("many_coin_value", &CoinRemoteConfig::many_coin_value).Range(1, 1000);
    type.Field("coin_level_time", &CoinRemoteConfig::coin_level_time).Range(1, 3600);
}

} // namespace vistoro
