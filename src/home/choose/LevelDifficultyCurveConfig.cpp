#include "home/choose/LevelDifficultyCurveConfig.h"

#include "engine/types/Type.h"

namespace vistoro {

void LevelDifficultyCurveConfig::Describe(engine::Type<LevelDifficultyCurveConfig>& type)
{
    type.Attribute(RemoteConfigAttribute());
    type.Field("customized_curve_list", &LevelDifficultyCurveConfig::customized_curve_list);
    type.Field("repeat_curve_list", &LevelDifficultyCurveConfig::repeat_curve_list);
}

} // namespace vistoro
