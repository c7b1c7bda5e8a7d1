#pragma once

#include "core/GameEvent.h"
#include "data/RemoteConfig.h"

namespace vistoro {

/// New numbers for the daily run have arrived.
struct EventsConfigFetchedEvent : GameEvent { };

/// The daily run of event levels. `EventsDay` says when one day ends and the next begins.
class EventsRemoteConfig : public RemoteConfig<EventsRemoteConfig> {
public:
    static void Describe(engine::Type<EventsRemoteConfig>& type);

    static constexpr int ChestCount = 3;
    int ChestCoins(int grade) const; ///< in the chest of this grade, from 1

    int events_highest_reward = 5; ///< a run of fewer whole minutes earns three stars
    int events_two_chest_rewards = 7; ///< one of as many, or more, earns a single star
    std::string number_of_events_gold_coins = "10_20_30"; ///< in the first, second and third chest
    int number_of_events_levels = 5;
    int number_of_levels_required_to_unlock_the_events = 1; ///< main level
    int events_interstitial_cd = 45; ///< seconds
    std::string level_treasures_number = "5_5_10_10_10"; ///< items to find in each level

    std::string remoteKey() const override { return "new_events_config"; }
    void OnInitDefaultValue() override; ///< with the number of levels that was fetched last
    void OnFetchConfigSuccess() override;
};

} // namespace vistoro
