#pragma once

#include "data/RemoteConfig.h"

#include <vector>

namespace vistoro {

/// The Where-is levels and their seasons of cards.
class WhereIsRemoteConfig : public RemoteConfig<WhereIsRemoteConfig> {
public:
    static void Describe(engine::Type<WhereIsRemoteConfig>& type);

    bool WhereIsOpen() const; ///< for this player; who has played it needs no level any more

    int event_open = 1;
    int unlock_level = 1; ///< main level
    int duration = 10; ///< days of a season
    int i_ad_time = 45; ///< seconds without an ad, after which one follows the level
    std::vector<int> delight_card { 5, 5, 5 }; ///< levels for each card of a season

    std::string remoteKey() const override { return "where_is_remote_config"; }
    void OnInitDefaultValue() override;
    void OnFetchConfigSuccess() override; ///< a season waits while the mode is switched off
};

} // namespace vistoro
