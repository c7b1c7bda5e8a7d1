#include "props/NewRadarItemData.h"

#include "core/TimeUtil.h"
#include "data/GameConfig.h"
#include "data/NewRadarConfig.h"
#include "engine/app/Clock.h"
#include "engine/types/Type.h"

namespace vistoro {

void NewRadarItemData::Describe(engine::Type<NewRadarItemData>& type)
{
    type.Field("saveDataTime", &NewRadarItemData::saveDataTime);
    type.Field("showPopCount", &NewRadarItemData::showPopCount);
}

int NewRadarItemData::TodaysCount() const
{
    return TimeUtil::IsToday(saveDataTime) ? showPopCount : 0;
}

bool NewRadarItemData::MayShowPopup() const
{
    return TodaysCount() < GameConfig::GetConfig<NewRadarConfig>()->pop_window_show_count;
}

void NewRadarItemData::AddPopWindowCounter()
{
    SetCount(TodaysCount() + 1);
}

void NewRadarItemData::RestPopWindowCounter()
{
    SetCount(0);
}

void NewRadarItemData::SetCount(int count)
{
    showPopCount = count;
    saveDataTime = engine::Calendar::Now();
    Save(true);
}

} // namespace vistoro
