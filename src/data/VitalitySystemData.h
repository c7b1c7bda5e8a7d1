#pragma once

#include "data/NativeDataBase.h"

namespace vistoro {

/// The energy for Find-it and Match levels.
class VitalitySystemData : public NativeDataBase<VitalitySystemData> {
public:
    static void Describe(engine::Type<VitalitySystemData>& type);

    bool firstCreat = false; ///< it was filled once
    float vitalityCount = 0;

    void Init() override;

    float VitalityCount() const { return vitalityCount > 0 ? vitalityCount : 0; }
    void SetVitalityCount(float count); ///< saved with the next batch
};

} // namespace vistoro
