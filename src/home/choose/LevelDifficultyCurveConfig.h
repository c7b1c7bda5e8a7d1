#pragma once

#include "data/RemoteConfig.h"

#include <vector>

namespace vistoro {

/// How hard the maps along the free list are to be, for the offers to go by.
class LevelDifficultyCurveConfig : public RemoteConfig<LevelDifficultyCurveConfig> {
public:
    static void Describe(engine::Type<LevelDifficultyCurveConfig>& type);

    std::vector<int> customized_curve_list { 1, 1, 2, 1, 1, 2 };
    std::vector<int> repeat_curve_list { 1, 2, 2, 3 }; ///< from there on

    std::string remoteKey() const override { return "level_difficulty_curve_config"; }
    void OnInitDefaultValue() override { }
};

} // namespace vistoro
