#include "data/VitalitySystemData.h"

#include "data/GameConfig.h"
#include "data/VitalityRemoteConfig.h"
#include "engine/types/Type.h"

namespace vistoro {

void VitalitySystemData::Describe(engine::Type<VitalitySystemData>& type)
{
    type.Field("firstCreat", &VitalitySystemData::firstCreat);
    type.Field("vitalityCount", &VitalitySystemData::vitalityCount);
}

void VitalitySystemData::Init()
{
    if (!std::exchange(firstCreat, true)) {
        vitalityCount = static_cast<float>(GameConfig::GetConfig<VitalityRemoteConfig>()->vitality_max);
    }
}

void VitalitySystemData::SetVitalityCount(float count)
{
    vitalityCount = count > 0 ? count : 0;
    Save(false);
}

} // namespace vistoro
