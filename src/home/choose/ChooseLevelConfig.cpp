#include "home/choose/ChooseLevelConfig.h"

#include "engine/types/Type.h"

#include <algorithm>

namespace vistoro {

void ChooseLevelConfig::Describe(engine::Type<ChooseLevelConfig>& type)
{
    type.Attribute(RemoteConfigAttribute());
    type.Field("function_open", &ChooseLevelConfig::function_open);
    type.Field("choose_level_limit", &ChooseLevelConfig::choose_level_limit);
    type.Field("choose_gold_unlock_price", &ChooseLevelConfig::choose_gold_unlock_price);
    type.Field("choose_gold_refresh_price", &ChooseLevelConfig::choose_gold_refresh_price);
    type.Field("choose_level_pre_download_thum_count", &ChooseLevelConfig::choose_level_pre_download_thum_count);
    type.Field("choose_level_pre_download_map_count", &ChooseLevelConfig::choose_level_pre_download_map_count);
}

std::optional<int> ChooseLevelConfig::GetRefreshNextMapNeedCoin(int drawsSoFar) const
{
    if (choose_gold_refresh_price.empty()) {
        return {};
    }
    const std::size_t last = choose_gold_refresh_price.size() - 1;
    return choose_gold_refresh_price[std::min(static_cast<std::size_t>(drawsSoFar), last)];
}

} // namespace vistoro
