#pragma once

#include "data/LevelData.h"

#include <vector>

namespace vistoro {

/// One level that a day of events may draw.
struct EventLevelData {
    static void Describe(engine::Type<EventLevelData>& type);

    std::string map_id; ///< where it is played
    std::string scene_id;
    AssetConfig adapter;

    const std::string& AdapterGeneration() const { return adapter.a_g; }
};

struct EventsTypeLevel {
    static void Describe(engine::Type<EventsTypeLevel>& type);

    int ThemeType = 0;
    std::vector<EventLevelData> Levels;
};

/// The levels of the daily events, by theme.
class EventsTypesLevelConfig {
public:
    static void Describe(engine::Type<EventsTypesLevelConfig>& type);

    std::string url_base, base_map_dir, base_scene_dir, adapter_dir;
    std::vector<EventsTypeLevel> allThemeLevels;

    std::string GetAdapterUrl(const EventLevelData& level) const;
};

} // namespace vistoro
