#pragma once

#include "data/RemoteConfig.h"

#include <algorithm>
#include <vector>

namespace vistoro {

/// The radar that grows with the player's finds, and which radar there is at all.
class NewRadarConfig : public RemoteConfig<NewRadarConfig> {
public:
    static void Describe(engine::Type<NewRadarConfig>& type);

    enum class ERadarOpen { none = 0, radar = 1, new_radar = 2 };
    struct RadarLevelData {
        static void Describe(engine::Type<RadarLevelData>& type);
        int find_count = 0; ///< finds from the level below to this one
        int time = 0; ///< seconds until the next scan
    };

    ERadarOpen radar_open_type = ERadarOpen::new_radar;
    bool open_magnifiers_guide = true;
    int magnifiers_guide_unlock_find_count = 5;
    int free_battery_count = 3; ///< with the tutorial
    float inner_r = 2.0f; ///< how much smaller than the view the search region is on each side
    float circle_r = 3.0f; ///< how far a marker may be from its target
    float radar_r = 4.13f; ///< the radius of a marker
    int popup_count = 0; ///< tips a day
    std::vector<RadarLevelData> radar_level_datas_new { { 0, 600 }, { 40, 420 }, { 50, 300 }, { 50, 180 }, { 50, 120 },
        { 50, 60 } }; ///< by level
    int pop_window_show_count = 0; ///< radar views that open by themselves, a day

    bool IsOpenFunction() const { return radar_open_type == ERadarOpen::new_radar; }
    /// The levels in force: what was fetched counts when it has at least two.
    const std::vector<RadarLevelData>& RadarLevelDatasNew() const;
    int GetMaxLevel() const { return static_cast<int>(RadarLevelDatasNew().size()) - 1; }
    // A level above the highest counts as that.
    int GetToLevelNeedFindCount(int level) const { return std::max(1, LevelData(level).find_count); }
    int GetCurrentLevelTime(int level) const; ///< seconds, at least one
    int GetGuideFindCount() const { return RadarLevelDatasNew()[1].find_count; } ///< finds that bring the radar

    std::string remoteKey() const override { return "new_radar_config"; }
    void OnInitDefaultValue() override { }

private:
    const RadarLevelData& LevelData(int level) const;
};

} // namespace vistoro
