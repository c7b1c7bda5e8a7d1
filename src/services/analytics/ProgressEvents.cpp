/*
 * Sends the events about the tutorial for choosing levels, quests, chests and energy. The methods
 * keep no state and check no amounts: counts, times and balances go out as the caller gives them.
 * Where a choice changes more than a field's value, it picks another event name, as for the
 * tutorial's steps and the multiplied chests.
 */
#include "services/analytics/ProgressEvents.h"

#include "engine/types/EnumNames.h"
#include "engine/types/Format.h"
#include "services/analytics/EventForms.h"

namespace vistoro {

using namespace event_forms;

void ProgressEvents::LevelChooseTutorialImp(int step)
{
    // The step is part of the event's name, not a field: step 2 sends
    // "level_choose_tutorial_2_imp".
    LogEvent(engine::Format("level_choose_tutorial_{}_imp", step));
}

void ProgressEvents::LevelChooseTutorialClk(int step)
{
    LogEvent(engine::Format("level_choose_tutorial_{}_clk", step));
}

// Quests.

void ProgressEvents::TimeQuestImp(GameType gameType, int level)
{
    // With only the game type known, premium maps can't be told apart, and a challenge would be
    // "none".
    LogEvent("timequest_imp", { { "item_category", CategoryOf(gameType) }, { "level", level } });
}

void ProgressEvents::TimeQuestFinish(GameType gameType, int level, int findCount, int time)
{
    LogEvent("timequest_finish",
        { { "item_category", CategoryOf(gameType) }, { "level", level }, { "num", findCount }, { "time", time } });
}

void ProgressEvents::PrefectQuestFinishAnalyticsEvent(int findCount, int streak, int time, bool isDone, int special)
{
    // The category is a fixed word here, and the result is the number 1 or 0 instead of a text.
    LogEvent("perfect_quest_finish",
        { { "item_category", "Classic" }, { "num", findCount }, { "task_num", streak }, { "time", time },
            { "result", isDone ? 1 : 0 }, { "extra_num", special } });
}

// Chests.

void ProgressEvents::RewardChestClick(const LevelPlace& place, const std::string& chest, int multiplier)
{
    Talvo::EventData data { { "item_category", CategoryOf(place.gameType) }, { "item_id", place.mapID },
        { "item_name", chest } };
    // A multiplier of 2 or more sends its own event with the factor in `num`. At 1 or below the
    // plain click is sent, without that field.
    if (multiplier > 1) {
        data.emplace_back("num", multiplier);
        LogEvent("reward_chest_rads_clk", data);
    } else {
        LogEvent("reward_chest_clk", data);
    }
}

void ProgressEvents::RewardChestPageOpen(const LevelPlace& place, int grade, std::int64_t secondsLeft)
{
    LogEvent("reward_chest_page_open",
        { { "item_category", CategoryOf(place.gameType) }, { "item_id", place.mapID }, { "item_name", grade },
            { "countdown", secondsLeft } });
}

void ProgressEvents::ChestClkShowBubble(int grade)
{
    LogEvent("chest_clk", { { "item_name", grade } });
}

// Energy and vitality.

void ProgressEvents::HPPoints(const std::string& category, int before, int hp, int after)
{
    LogEvent(
        "hp_points", { { "item_category", category }, { "hp_before", before }, { "hp", hp }, { "hp_after", after } });
}

void ProgressEvents::StaminaGet(const LevelPlace& place, EStaminaGetType source, int count, int balance, int multiplier)
{
    // The x in the enum's name stands for the multiplier: 3 gives "rads_stamina_3". The other
    // sources go by their enum name, and their multiplier is ignored.
    const std::string name = source == EStaminaGetType::rads_stamina_x ? "rads_stamina_" + std::to_string(multiplier)
                                                                       : engine::EnumName(source);
    // The category counts challenges as "main", but the ID beside it is still the challenge's own.
    LogEvent("stamina_get",
        { { "item_name", name }, { "num", count }, { "balance", balance }, { "item_category", MapCategoryOf(place) },
            { "item_id", place.mapID } });
}

void ProgressEvents::IadPopImp(const LevelPlace& place)
{
    // `level` is the player's count of levels here, not the place in a list that `level_start`
    // sends.
    LogEvent("iad_pop_imp",
        { { "level", place.level }, { "item_category", MapCategoryOf(place) }, { "item_id", place.mapID } });
}

void ProgressEvents::IadPopClk(bool isIads)
{
    LogEvent("iad_pop_clk", { { "item_name", isIads ? "iads" : "rads" } });
}

} // namespace vistoro
