#pragma once

#include "core/GameTypes.h"
#include "data/RemoteConfig.h"

namespace vistoro {

/// Makes the first free maps easier.
class BeCommonRemoteConfig : public RemoteConfig<BeCommonRemoteConfig> {
public:
    static void Describe(engine::Type<BeCommonRemoteConfig>& type);

    struct MainDecreaseData {
        static void Describe(engine::Type<MainDecreaseData>& type);

        int decrease_pass_treasure = 0; ///< so many items fewer to find
        int force_count = 0; ///< until the map was passed so often
        int start_decrease = 1, end_decrease = 3; ///< from this map of the free list to that one, from 1
    };
    MainDecreaseData main_decrease;

    int GetDecreasePassTreasure(const std::string& mapID, EMainType eMainType) const;
    /// How many of so many things pass the map: one at least.
    int GetPassCount(const std::string& mapID, EMainType eMainType, int things) const;

    std::string remoteKey() const override { return "be_common_remote_config"; }
    void OnInitDefaultValue() override { }
};

} // namespace vistoro
