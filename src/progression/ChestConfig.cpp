#include "progression/ChestConfig.h"

#include "core/GameLog.h"
#include "engine/types/Type.h"

#include <algorithm>
#include <charconv>
#include <optional>
#include <string_view>

namespace vistoro {

namespace {

constexpr std::string_view BuiltInRewards = "20,12|30,12|40,12|50,14|30,12|30,12|60,14|80,14|100,30|100,30";
constexpr int MostDays = 36500; // so that dates stay dates
constexpr int MostCoins = 1'000'000, MostFinds = 10'000; // for one chest

std::optional<int> ToNumber(std::string_view text)
{
    int number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}

/// Takes what stands before the sign off the text; all of it when there is none.
std::string_view Cut(std::string_view& text, char sign)
{
    const std::string_view part = text.substr(0, text.find(sign));
    text.remove_prefix(std::min(part.size() + 1, text.size()));
    return part;
}

/// Empty for a text that is no ladder.
std::vector<ChestConfig::ChestRewardConfig> ParseChestRewardsStr(std::string_view text)
{
    std::vector<ChestConfig::ChestRewardConfig> grades;
    while (!text.empty()) {
        std::string_view grade = Cut(text, '|');
        const std::optional<int> finds = ToNumber(Cut(grade, ',')), coins = ToNumber(grade);
        if (!finds || !coins) {
            return {};
        }
        grades.push_back({ std::clamp(*finds, 1, MostFinds), std::clamp(*coins, 0, MostCoins) });
    }
    return grades;
}

} // namespace

void ChestConfig::Describe(engine::Type<ChestConfig>& type)
{
    type.Attribute(RemoteConfigAttribute());
    type.Field("open_level", &ChestConfig::open_level);
    type.Field("close_level", &ChestConfig::close_level);
    type.Field("duration_day", &ChestConfig::duration_day);
    type.Field("cold_time_day", &ChestConfig::cold_time_day);
    type.Field("button_show_delay_ms", &ChestConfig::button_show_delay_ms).Range(0, 10000);
    type.Field("chest_rewards", &ChestConfig::chest_rewards);
}

void ChestConfig::OnInitDefaultValue()
{
    open_level = 1;
    close_level = 1000;
    duration_day = 1;
    cold_time_day = 0;
    button_show_delay_ms = 1200;
    chest_rewards = BuiltInRewards;
}

const std::vector<ChestConfig::ChestRewardConfig>& ChestConfig::ChestRewardsArr()
{
    if (_chestRewardsArr.empty() || parsedRewards != chest_rewards) {
        parsedRewards = chest_rewards;
        _chestRewardsArr = ParseChestRewardsStr(chest_rewards);
        if (_chestRewardsArr.empty()) {
            GameLog::LogError("\"" + chest_rewards + "\" is no ladder of chests");
            _chestRewardsArr = ParseChestRewardsStr(BuiltInRewards);
        }
    }
    return _chestRewardsArr;
}

std::size_t ChestConfig::Index(int grade)
{
    return static_cast<std::size_t>(std::clamp(grade, 1, ChestGradeNum()) - 1);
}

int ChestConfig::OpenDays() const
{
    return std::clamp(duration_day, 1, MostDays);
}

int ChestConfig::ClosedDays() const
{
    return std::clamp(cold_time_day, 0, MostDays);
}

} // namespace vistoro
