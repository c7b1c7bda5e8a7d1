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
};

} // namespace vistoro
