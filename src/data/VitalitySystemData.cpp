#include "data/VitalitySystemData.h"

#include "core/TimeUtil.h"
#include "data/GameConfig.h"
#include "data/VitalityRemoteConfig.h"
#include "engine/app/Clock.h"
#include "engine/types/Type.h"

#include <algorithm>
#include <utility>

namespace vistoro {

namespace {

int Today()
{
    return engine::Calendar::Now().DayOfYear();
}

} // namespace

void VitalitySystemData::Describe(engine::Type<VitalitySystemData>& type)
{
    type.Field("firstCreat", &VitalitySystemData::firstCreat);
    type.Field("vitalityCount", &VitalitySystemData::vitalityCount);
    type.Field("DateTimeDay", &VitalitySystemData::DateTimeDay);
    type.Field("todayWatchVideoCount", &VitalitySystemData::todayWatchVideoCount);
    type.Field("continueWatchVideoCount", &VitalitySystemData::continueWatchVideoCount);
    type.Field("isDisplayedVitalityItem", &VitalitySystemData::isDisplayedVitalityItem);
}

void VitalitySystemData::Init()
{
    if (!std::exchange(firstCreat, true)) {
        vitalityCount = static_cast<float>(GameConfig::GetConfig<VitalityRemoteConfig>()->vitality_max);
        DateTimeDay = Today();
        Save(true);
    }
}

void VitalitySystemData::SetVitalityCount(float count)
{
    vitalityCount = count > 0 ? count : 0;
    Save(false);
}

void VitalitySystemData::MarkAsDisplayed()
{
    if (!std::exchange(isDisplayedVitalityItem, true)) {
        Save(true);
    }
}

void VitalitySystemData::RefreshToday()
{
    if (DateTimeDay != Today()) {
        todayWatchVideoCount = continueWatchVideoCount = 0;
        DateTimeDay = Today();
        Save(true);
    }
}

int VitalitySystemData::GetTodayResidueWatchVideoCount()
{
    RefreshToday(); // a new day ends the row, even without a limit
    const int limit = GameConfig::GetConfig<VitalityRemoteConfig>()->watch_video_count;
    return limit == -1 ? 1 : std::max(0, limit - todayWatchVideoCount);
}

int VitalitySystemData::GetWatchVideoGetVitalityCount()
{
    const std::vector<int>& grades = GameConfig::GetConfig<VitalityRemoteConfig>()->VideoGrades();
    continueWatchVideoCount = std::clamp(continueWatchVideoCount, 0, static_cast<int>(grades.size()) - 1);
    return grades[static_cast<std::size_t>(continueWatchVideoCount)];
}

int VitalitySystemData::GetWatchVideoGetVitalityGrade()
{
    RefreshToday();
    return continueWatchVideoCount + 1;
}

void VitalitySystemData::WatchVideoSucceed()
{
    RefreshToday();
    ++todayWatchVideoCount;
    ++continueWatchVideoCount;
    Save(true);
}

void VitalitySystemData::AddTodayWatchVideoOneCount()
{
    RefreshToday();
    ++todayWatchVideoCount;
    Save(true);
}

void VitalitySystemData::ReSetWatchVideoCount()
{
    continueWatchVideoCount = 0;
    Save(true);
}

std::string VitalitySystemData::GetResetWatchVideoCountTime()
{
    const engine::DateTime now = engine::Calendar::Now();
    const double left = TimeUtil::DAY_TO_SECOND - now.SecondsSince(now.Date());
    return TimeUtil::Countdown(static_cast<std::int64_t>(left) % TimeUtil::DAY_TO_SECOND);
}

} // namespace vistoro
