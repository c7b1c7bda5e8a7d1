#include "progression/EnergySystem.h"

#include "core/CoreEvents.h"
#include "core/EventMgr.h"
#include "data/NativeDataManager.h"
#include "engine/app/Clock.h"
#include "engine/types/Type.h"
#include "services/Analytics.h"

#include <algorithm>

namespace vistoro {

void EnergySystem::Describe(engine::Type<EnergySystem>& type)
{
    type.Base<ComponentSingletonBase>();
    type.Attribute(ComponentSingletonAttribute(EComponentSingletonType::ExitsInScene));
}

void EnergySystem::OnCreate()
{
    ComponentSingleton::OnCreate();
    energyData = NativeDataManager::GetNativeData<EnergyData>();
    EventMgr::Instance().AddListener<EventSubscriptionRead>(
        { this, [this](const EventSubscriptionRead& event) { SetEnergyMaxValue(event.isSubscribed); } });
}

void EnergySystem::OnUpdate()
{
    // The moment from which refills count stays: a new subscriber, who has room for more, gets the time since then.
    if (energyData->energy >= energyData->GetMaxEnergy()) {
        energyData->energy = energyData->GetMaxEnergy();
        return;
    }
    time += engine::Clock::Step();
    if (time >= 1) {
        time = 0;
        energyData->Refill();
    }
}

int EnergySystem::GetNextPointTime() const
{
    constexpr int Units = EnergyData::RecoverOneTimeCount;
    return IsEnergyFull() ? 0 : std::clamp(Units - energyData->energy % Units, 0, Units);
}

void EnergySystem::AddEnergy(int count)
{
    const std::int64_t sum = energyData->energy + std::int64_t { count } * EnergyData::RecoverOneTimeCount;
    energyData->energy = static_cast<int>(std::min<std::int64_t>(sum, energyData->GetMaxEnergy()));
    energyData->Save(true); // at once, as when some is used
}

void EnergySystem::UseEnergyCount(int num)
{
    const int before = EnergyCount();
    energyData->energy -= num * EnergyData::RecoverOneTimeCount;
    energyData->saveTime = engine::Calendar::Now();
    energyData->Save(true);
    Analytics::HPPoints("spend", before, num, EnergyCount());
}

void EnergySystem::SetEnergyMaxValue(bool isSubscribe)
{
    energyData->max_energy = isSubscribe ? SubscriptionMaxEnergy : EnergyData::NormalMaxEnergy;
    EventMgr::Instance().Raise(EventChallengeMaxEnergyChange());
    energyData->Save(false);
}

} // namespace vistoro
