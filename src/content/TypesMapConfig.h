#pragma once

#include "data/RemoteConfig.h"
#include "engine/types/Callback.h"

namespace vistoro {

/// Where the newest level lists lie, below the content network's address. Each path
/// ends in the list's generation; the built-in ones have none, so nothing is fetched
/// for them.
class TypesMapConfig : public RemoteConfig<TypesMapConfig> {
public:
    static void Describe(engine::Type<TypesMapConfig>& type);

    std::string normal, normal_debug, premium, premium_debug, challenge, challenge_debug, events, events_debug,
        where_is, where_is_debug;
    bool isFetchConfigSuccess = false; ///< this one came from the service

    bool HasGenerations() const;
    /// Fetches lists that are newer than ours. The callback runs when all are here;
    /// never when the section names no generations.
    void ConfigUpdate(engine::Action callback = {}) const;

    std::string remoteKey() const override { return "zq_types_level_config_v3100"; }
    void OnInitDefaultValue() override;
    void OnFetchConfigSuccess() override;
};

} // namespace vistoro
