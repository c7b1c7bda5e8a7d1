#pragma once

#include "core/ComponentSingleton.h"
#include "progression/EnergyData.h"

#include <memory>

namespace vistoro {

/// Lets the energy for challenges come back, a point a minute, and spends it. Callers check
/// first whether there is enough. Amounts are whole points.
class EnergySystem : public ComponentSingleton<EnergySystem> {
public:
    static void Describe(engine::Type<EnergySystem>& type);

    static constexpr int SubscriptionMaxEnergy = 120;
    static constexpr int openLevelUseEnergyCount = 10; ///< what a challenge level costs

    int EnergyCount() const { return energyData->EnergyCount(); }
    int GetMaxEnergyCount() const { return energyData->max_energy; }
    bool IsEnergyFull() const { return EnergyCount() >= GetMaxEnergyCount(); }
    int GetNextPointTime() const; ///< seconds; 0 when full

    void AddEnergy(int count);
    void UseEnergyCount(int num);
    void SetEnergyMaxValue(bool isSubscribe);

    void OnCreate() override;
    void OnUpdate() override;

private:
    std::shared_ptr<EnergyData> energyData;
    float time = 0; // seconds since the refill was counted
};

} // namespace vistoro
