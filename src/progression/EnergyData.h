#pragma once

#include "data/NativeDataBase.h"
#include "engine/types/DateTime.h"

#include <cstdint>

namespace vistoro {

/// The energy that challenges cost. It comes back by itself, also while the game is closed:
/// the record holds what there was at one moment, and what has come since is counted from there.
class EnergyData : public NativeDataBase<EnergyData> {
public:
    static void Describe(engine::Type<EnergyData>& type);

    static constexpr int NormalMaxEnergy = 60; ///< points
    static constexpr int RecoverOneTimeCount = 60; ///< units of a point; one comes back each second

    int energy = 0; ///< units
    int max_energy = 0; ///< points
    engine::DateTime saveTime; ///< up to which the refill is counted

    void Init() override;
    void Save(bool isPromptly) override;

    int EnergyCount() const { return energy / RecoverOneTimeCount; } ///< whole points
    int GetMaxEnergy() const { return max_energy * RecoverOneTimeCount; } ///< units
    void AddEnergy(std::int64_t num); ///< units
    void Refill(); ///< with what has come back since `saveTime`

private:
    bool isInit = false;
    int toldCount = 0; // points, as analytics know them
};

} // namespace vistoro
