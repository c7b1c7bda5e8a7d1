#include "progression/chest/PlayerChestData.h"

#include "core/TimeUtil.h"
#include "data/GameConfig.h"
#include "engine/app/Clock.h"
#include "engine/types/Type.h"
#include "progression/ChestConfig.h"

#include <algorithm>

namespace vistoro {

namespace {

constexpr int NewLadderHour = 2;
constexpr int MostFinds = 1'000'000;

/// Two o'clock, so many days from today.
std::int64_t LadderEnd(int days)
{
    const engine::DateTime day = engine::Calendar::Now().Date().AddDays(days);
    return TimeUtil::GetTimeStamp(day.AddSeconds(NewLadderHour * TimeUtil::HOUR_TO_SECOND));
}

} // namespace

void PlayerChestData::Describe(engine::Type<PlayerChestData>& type)
{
    type.Field("isOpen", &PlayerChestData::isOpen);
    type.Field("grade", &PlayerChestData::grade);
    type.Field("collect_num", &PlayerChestData::collect_num);
    type.Field("isFinish", &PlayerChestData::isFinish);
    type.Field("openEndTimestamp", &PlayerChestData::openEndTimestamp);
    type.Field("closeEndTimestamp", &PlayerChestData::closeEndTimestamp);
    type.Field("unpaidGrades", &PlayerChestData::unpaidGrades);
    type.Field("paidBefore", &PlayerChestData::paidBefore);
}

void PlayerChestData::Init()
{
    grade = std::clamp(grade, 1, GameConfig::GetConfig<ChestConfig>()->ChestGradeNum());
    collect_num = std::clamp(collect_num, 0, MostFinds);
    paidBefore = std::max(paidBefore, 0);
}

void PlayerChestData::AddFindCount(int num)
{
    collect_num = std::clamp(collect_num + std::clamp(num, -MostFinds, MostFinds), 0, MostFinds);
    Save(false);
    const auto config = GameConfig::GetConfig<ChestConfig>();
    while (!isFinish && collect_num >= config->GetChestRewardConfig(grade).collectTreasureNum) {
        AddGrade();
    }
}

void PlayerChestData::AddGrade()
{
    const auto config = GameConfig::GetConfig<ChestConfig>();
    if (config->GetChestRewardConfig(grade).num > 0) {
        unpaidGrades.push_back(grade);
    }
    collect_num -= config->GetChestRewardConfig(grade).collectTreasureNum;
    isFinish = grade >= config->ChestGradeNum();
    grade = std::min(grade + 1, config->ChestGradeNum());
    Save(true);
}

void PlayerChestData::RefreshStatus()
{
    const std::int64_t now = TimeUtil::GetCurrentTimeStamp();
    if (closeEndTimestamp <= now) {
        InitChestData();
    } else if (isOpen && openEndTimestamp <= now) {
        SwitchStatus();
    }
    const auto config = GameConfig::GetConfig<ChestConfig>();
    grade = std::min(grade, config->ChestGradeNum()); // the ladder may have got shorter
    // Further away than it can be: the clock was set back, or the time got shorter.
    const std::int64_t days = isOpen ? config->OpenDays() : config->ClosedDays();
    if (SecondsLeft() > days * TimeUtil::DAY_TO_SECOND) {
        ResetChestTimestamp();
    }
}

std::int64_t PlayerChestData::SecondsLeft() const
{
    const std::int64_t end = isOpen ? openEndTimestamp : closeEndTimestamp;
    return std::max<std::int64_t>(end - TimeUtil::GetCurrentTimeStamp(), 0);
}

void PlayerChestData::InitChestData()
{
    BeginLadder(true);
    ResetChestTimestamp();
}

void PlayerChestData::PassTime(int seconds)
{
    openEndTimestamp -= seconds;
    closeEndTimestamp -= seconds;
    Save(false);
    RefreshStatus();
}

void PlayerChestData::SwitchStatus()
{
    BeginLadder(false);
}

void PlayerChestData::BeginLadder(bool opens)
{
    isOpen = opens;
    isFinish = false;
    grade = 1;
    collect_num = 0;
    Save(true);
}

/// The running time ends as many days from today as it may last.
void PlayerChestData::ResetChestTimestamp()
{
    const auto config = GameConfig::GetConfig<ChestConfig>();
    const int openDays = isOpen ? config->OpenDays() : 0;
    const std::int64_t openEnd = LadderEnd(openDays), closeEnd = LadderEnd(openDays + config->ClosedDays());
    if (openEnd != openEndTimestamp || closeEnd != closeEndTimestamp) {
        openEndTimestamp = openEnd;
        closeEndTimestamp = closeEnd;
        Save(true);
    }
}

} // namespace vistoro
