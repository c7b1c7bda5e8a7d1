#include "data/NoADPopupConfig.h"

#include "engine/storage/Preferences.h"
#include "engine/types/Type.h"

namespace vistoro {

void NoADPopupConfig::Describe(engine::Type<NoADPopupConfig>& type)
{
    type.Attribute(RemoteConfigAttribute());
    type.Field("enable", &NoADPopupConfig::enable);
    type.Field("inter_num", &NoADPopupConfig::inter_num);
}

void NoADPopupConfig::AddInterNum() const
{
    constexpr const char* Key = "SeeInterNum";
    if (enable) {
        engine::Preferences::SetInt(Key, engine::Preferences::GetInt(Key) + 1);
    }
}

} // namespace vistoro
