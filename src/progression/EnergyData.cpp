#include "progression/EnergyData.h"

#include "core/TimeUtil.h"
#include "engine/app/Clock.h"
#include "engine/types/Type.h"
#include "services/Analytics.h"

#include <algorithm>
#include <limits>

namespace vistoro {

namespace {

/// Below 0 when the clock was set back since.
std::int64_t SecondsSince(const engine::DateTime& time)
{
    return TimeUtil::GetCurrentTimeStamp() - TimeUtil::GetTimeStamp(time);
}

} // namespace

void EnergyData::Describe(engine::Type<EnergyData>& type)
{
    type.Field("energy", &EnergyData::energy);
    type.Field("max_energy", &EnergyData::max_energy);
    type.Field("saveTime", &EnergyData::saveTime);
}

void EnergyData::Init()
{
    if (max_energy <= 0 || max_energy > std::numeric_limits<int>::max() / RecoverOneTimeCount) {
        max_energy = NormalMaxEnergy;
    }
    const std::int64_t stored =
        saveTime.IsNone() ? GetMaxEnergy() : energy + std::max<std::int64_t>(SecondsSince(saveTime), 0);
    energy = static_cast<int>(std::clamp<std::int64_t>(stored, 0, GetMaxEnergy()));
    saveTime = engine::Calendar::Now();
    Save(true);
    isInit = true;
}

void EnergyData::Save(bool isPromptly)
{
    NativeDataBase::Save(isPromptly);
    if (isInit && std::exchange(toldCount, EnergyCount()) != EnergyCount()) {
        Analytics::SetUserProperty("hp", std::to_string(EnergyCount()));
    }
}

void EnergyData::AddEnergy(std::int64_t num)
{
    const int before = EnergyCount();
    energy = static_cast<int>(std::min<std::int64_t>(energy + num, GetMaxEnergy()));
    saveTime = engine::Calendar::Now();
    // The seconds of a point that isn't whole yet needn't be written: the file's own moment makes up for them.
    if (EnergyCount() != before) {
        Save(false);
        Analytics::HPPoints("earn", before, EnergyCount() - before, EnergyCount());
    }
}

void EnergyData::Refill()
{
    const std::int64_t seconds = SecondsSince(saveTime);
    if (seconds > 0) {
        AddEnergy(seconds);
    } else if (seconds < 0) {
        saveTime = engine::Calendar::Now();
    }
}

} // namespace vistoro
