#pragma once

#include "data/NativeDataBase.h"

namespace vistoro {

/// The energy for Find-it and Match levels, and the rewarded videos that refill it: each in
/// a row gives more than the one before, and a day has a limited number.
class VitalitySystemData : public NativeDataBase<VitalitySystemData> {
public:
    static void Describe(engine::Type<VitalitySystemData>& type);

    bool firstCreat = false; ///< it was filled once
    float vitalityCount = 0;
    int DateTimeDay = 0; ///< day of the year that the two counts are for
    int todayWatchVideoCount = 0;
    int continueWatchVideoCount = 0; ///< videos in the current row
    bool isDisplayedVitalityItem = false; ///< the player has seen the counter

    void Init() override;

    float VitalityCount() const { return vitalityCount > 0 ? vitalityCount : 0; }
    void SetVitalityCount(float count); ///< saved with the next batch
    void MarkAsDisplayed(); ///< the player has seen the counter

    int GetTodayResidueWatchVideoCount(); ///< videos left today; always 1 when there is no limit
    int GetWatchVideoGetVitalityCount(); ///< what the next video gives
    int GetWatchVideoGetVitalityGrade(); ///< its place in the row, from 1
    void WatchVideoSucceed();
    void AddTodayWatchVideoOneCount(); ///< one that belongs to no row
    void ReSetWatchVideoCount(); ///< the row begins anew
    static std::string GetResetWatchVideoCountTime(); ///< until the next day: "07:04:09"

private:
    void RefreshToday();
};

} // namespace vistoro
