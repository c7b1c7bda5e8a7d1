#include "data/WhereIsRemoteConfig.h"

#include "data/PlayerDataMgr.h"
#include "engine/types/Type.h"

namespace vistoro {

void WhereIsRemoteConfig::Describe(engine::Type<WhereIsRemoteConfig>& type)
{
    type.Attribute(RemoteConfigAttribute());
    type.Field("event_open", &WhereIsRemoteConfig::event_open);
    type.Field("unlock_level", &WhereIsRemoteConfig::unlock_level);
    type.Field("duration", &WhereIsRemoteConfig::duration);
    type.Field("i_ad_time", &WhereIsRemoteConfig::i_ad_time);
    type.Field("delight_card", &WhereIsRemoteConfig::delight_card);
}

void WhereIsRemoteConfig::OnInitDefaultValue()
{
    i_ad_time = 54;
    delight_card = { 5, 5, 5 };
}

bool WhereIsRemoteConfig::WhereIsOpen() const
{
    return event_open == 1 && PlayerDataMgr::Instance().playerData->GetMainLevel() >= unlock_level;
}

} // namespace vistoro
