#include "content/TypesMapConfig.h"

#include "content/LevelListsUpdate.h"
#include "engine/types/Type.h"

namespace vistoro {

void TypesMapConfig::Describe(engine::Type<TypesMapConfig>& type)
{
    type.Attribute(RemoteConfigAttribute());
    type.Field("normal", &TypesMapConfig::normal);
    type.Field("normal_debug", &TypesMapConfig::normal_debug);
    type.Field("premium", &TypesMapConfig::premium);
    type.Field("premium_debug", &TypesMapConfig::premium_debug);
    type.Field("challenge", &TypesMapConfig::challenge);
    type.Field("challenge_debug", &TypesMapConfig::challenge_debug);
    type.Field("events", &TypesMapConfig::events);
    type.Field("events_debug", &TypesMapConfig::events_debug);
    type.Field("where_is", &TypesMapConfig::where_is);
    type.Field("where_is_debug", &TypesMapConfig::where_is_debug);
    type.Field("isFetchConfigSuccess", &TypesMapConfig::isFetchConfigSuccess);
}

void TypesMapConfig::OnInitDefaultValue()
{
    normal = "level_config/normal_v3100.release.json";
    normal_debug = "level_config/normal_v3100.debug.json";
    premium = "level_config/premium_v3100.release.json";
    premium_debug = "level_config/premium_v3100.debug.json";
    challenge = "level_config/challenge_v3100.release.json";
    challenge_debug = "level_config/challenge_v3100.debug.json";
    events = "level_config/events.release.json";
    events_debug = "level_config/events.debug.json";
    where_is = "level_config/where_is.release.json";
    where_is_debug = "level_config/where_is_debug.debug.json";
}

bool TypesMapConfig::HasGenerations() const
{
    return normal.find("generation") != normal.npos;
}

void TypesMapConfig::ConfigUpdate(engine::Action callback) const
{
    if (HasGenerations()) {
        LevelListsUpdate::Fetch(*this, std::move(callback));
    }
}

void TypesMapConfig::OnFetchConfigSuccess()
{
    ConfigUpdate();
    isFetchConfigSuccess = true;
}

} // namespace vistoro
