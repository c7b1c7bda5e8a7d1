#pragma once

#include "data/RemoteConfig.h"

#include <optional>
#include <vector>

namespace vistoro {

/// The offer to choose the next free map.
class ChooseLevelConfig : public RemoteConfig<ChooseLevelConfig> {
public:
    static void Describe(engine::Type<ChooseLevelConfig>& type);

    bool function_open = true;
    int choose_level_limit = 3; ///< free maps passed before the first offer
    int choose_gold_unlock_price = 100; ///< coins to see the mystery map
    std::vector<int> choose_gold_refresh_price { 100, 200, 400, 800 }; ///< coins for each further draw
    int choose_level_pre_download_thum_count = 6;
    int choose_level_pre_download_map_count = 1;

    /// Whether this free map's card makes the offer: the player is far enough, has not begun the
    /// map, and another one follows it.
    bool IsLevelItemShowChooseButton(const std::string& map) const;
    /// Of the next draw; none: there is no drawing again.
    std::optional<int> GetRefreshNextMapNeedCoin(int drawsSoFar) const;

    std::string remoteKey() const override { return "choose_level_config"; }
    void OnInitDefaultValue() override { }
};

} // namespace vistoro
