#include "data/EventsTypesLevelConfig.h"

#include "data/PlatformFolder.h"
#include "engine/types/Type.h"

namespace vistoro {

void EventLevelData::Describe(engine::Type<EventLevelData>& type)
{
    type.Field("map_id", &EventLevelData::map_id);
    type.Field("scene_id", &EventLevelData::scene_id);
    type.Field("adapter", &EventLevelData::adapter);
}

void EventsTypeLevel::Describe(engine::Type<EventsTypeLevel>& type)
{
    type.Field("ThemeType", &EventsTypeLevel::ThemeType);
    type.Field("Levels", &EventsTypeLevel::Levels);
}

void EventsTypesLevelConfig::Describe(engine::Type<EventsTypesLevelConfig>& type)
{
    type.Field("url_base", &EventsTypesLevelConfig::url_base);
    type.Field("base_map_dir", &EventsTypesLevelConfig::base_map_dir);
    type.Field("base_scene_dir", &EventsTypesLevelConfig::base_scene_dir);
    type.Field("adapter_dir", &EventsTypesLevelConfig::adapter_dir);
    type.Field("allThemeLevels", &EventsTypesLevelConfig::allThemeLevels);
}

std::string EventsTypesLevelConfig::GetAdapterUrl(const EventLevelData& level) const
{
    return url_base + "/" + PlatformFolder(adapter_dir) + "/" + level.adapter.GetAssetUrl();
}

} // namespace vistoro
