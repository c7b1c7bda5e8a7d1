#include "data/EventsRemoteConfig.h"

#include "core/EventMgr.h"
#include "engine/storage/Preferences.h"
#include "engine/types/Type.h"

#include <algorithm>
#include <cstdlib>
#include <sstream>
#include <vector>

namespace vistoro {

namespace {

constexpr const char* LastLevels = "new_events_config_levels";

} // namespace

void EventsRemoteConfig::Describe(engine::Type<EventsRemoteConfig>& type)
{
    type.Attribute(RemoteConfigAttribute());
    type.Field("events_highest_reward", &EventsRemoteConfig::events_highest_reward);
    type.Field("events_two_chest_rewards", &EventsRemoteConfig::events_two_chest_rewards);
    type.Field("number_of_events_gold_coins", &EventsRemoteConfig::number_of_events_gold_coins);
    type.Field("number_of_events_levels", &EventsRemoteConfig::number_of_events_levels).Range(1, 20);
    type.Field("number_of_levels_required_to_unlock_the_events",
        &EventsRemoteConfig::number_of_levels_required_to_unlock_the_events);
    type.Field("events_interstitial_cd", &EventsRemoteConfig::events_interstitial_cd).Range(0, 86400);
    type.Field("level_treasures_number", &EventsRemoteConfig::level_treasures_number);
}

int EventsRemoteConfig::ChestCoins(int grade) const
{
    std::istringstream numbers(number_of_events_gold_coins);
    std::vector<int> coins;
    for (std::string number; std::getline(numbers, number, '_');) {
        coins.push_back(std::max(std::atoi(number.c_str()), 0));
    }
    if (coins.size() != ChestCount) {
        coins = { 5, 10, 30 };
    }
    return coins.at(static_cast<std::size_t>(grade - 1));
}

void EventsRemoteConfig::OnInitDefaultValue()
{
    if (const int last = engine::Preferences::GetInt(LastLevels, -1); last > 0) {
        number_of_events_levels = last;
    }
}

void EventsRemoteConfig::OnFetchConfigSuccess()
{
    engine::Preferences::SetInt(LastLevels, number_of_events_levels);
    EventMgr::Instance().Raise(EventsConfigFetchedEvent());
}

} // namespace vistoro
