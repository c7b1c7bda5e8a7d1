#pragma once

#include "services/analytics/EventLog.h"
#include "services/analytics/LevelPlace.h"

#include <cstdint>

namespace vistoro {

/// What players learn, and what keeps them playing: lessons, quests, chests, energy.
class ProgressEvents : public EventLog {
public:
    // The first lesson, step by step.

    static void NoviceGuidance_tutorial_begin() { LogEvent("tutorial_begin"); }
    static void NoviceGuidance_tutorial_1_next_clk() { LogEvent("tutorial_1_next_clk"); }
    static void NoviceGuidance_tutorial_2_imp() { LogEvent("tutorial_2_imp"); }
    static void NoviceGuidance_tutorial_2_next_clk() { LogEvent("tutorial_2_next_clk"); }
    static void NoviceGuidance_tutorial_3_imp() { LogEvent("tutorial_3_imp"); }
    static void NoviceGuidance_tutorial_3_next_clk() { LogEvent("tutorial_3_next_clk"); }
    static void NoviceGuidance_tutorial_complete() { LogEvent("tutorial_complete"); }

    static void HintTutorial1Imp() { LogEvent("hint_tutorial_1_imp"); } ///< how a magnifier works
    static void HintTutorial1Clk() { LogEvent("hint_tutorial_1_clk"); }
    /// How to choose the next map, in three steps from 1: shown, and tapped.
    static void LevelChooseTutorialImp(int step);
    static void LevelChooseTutorialClk(int step);

    // Quests.

    /// `level` is that of the time quest, from 1; `time` the whole seconds that its target took.
    static void TimeQuestImp(GameType gameType, int level);
    static void TimeQuestFinish(GameType gameType, int level, int findCount, int time);
    /// `streak` finds without a miss, `special` of them asked for by the time quest, in `time` seconds.
    static void PrefectQuestFinishAnalyticsEvent(int findCount, int streak, int time, bool isDone, int special);

    // Chests.

    /// The coins of a chest were taken; with a film a multiple of them.
    static void RewardChestClick(const LevelPlace& place, const std::string& chest, int multiplier);
    static void RewardChestPageOpen(const LevelPlace& place, int grade, std::int64_t secondsLeft);
    static void ChestClkShowBubble(int grade); ///< what is in this chest?

    // Energy for challenges, and the vitality that a level takes.

    static void HPPoints(const std::string& category, int before, int hp, int after);
    static void StaminaGet(const LevelPlace& place, EStaminaGetType source, int count, int balance, int multiplier);
    static void IadPopImp(const LevelPlace& place); ///< the vitality ran out
    static void IadPopClk(bool isIads); ///< and came back with an ad, or with a film
};

} // namespace vistoro
