#include "data/NewRadarConfig.h"

#include "engine/types/Type.h"

#include <algorithm>

namespace vistoro {

void NewRadarConfig::RadarLevelData::Describe(engine::Type<RadarLevelData>& type)
{
    type.Field("find_count", &RadarLevelData::find_count);
    type.Field("time", &RadarLevelData::time);
}

void NewRadarConfig::Describe(engine::Type<NewRadarConfig>& type)
{
    type.Attribute(RemoteConfigAttribute());
    type.Field("radar_open_type", &NewRadarConfig::radar_open_type);
    type.Field("open_magnifiers_guide", &NewRadarConfig::open_magnifiers_guide);
    type.Field("magnifiers_guide_unlock_find_count", &NewRadarConfig::magnifiers_guide_unlock_find_count);
    type.Field("free_battery_count", &NewRadarConfig::free_battery_count).Range(0, 100);
    type.Field("inner_r", &NewRadarConfig::inner_r).Range(0, 8);
    type.Field("circle_r", &NewRadarConfig::circle_r).Range(0, 20);
    type.Field("radar_r", &NewRadarConfig::radar_r).Range(1, 20);
    type.Field("popup_count", &NewRadarConfig::popup_count);
    type.Field("radar_level_datas_new", &NewRadarConfig::radar_level_datas_new);
    type.Field("pop_window_show_count", &NewRadarConfig::pop_window_show_count);
}

const std::vector<NewRadarConfig::RadarLevelData>& NewRadarConfig::RadarLevelDatasNew() const
{
    static const std::vector<RadarLevelData> builtIn = NewRadarConfig().radar_level_datas_new;
    return radar_level_datas_new.size() < 2 ? builtIn : radar_level_datas_new;
}

const NewRadarConfig::RadarLevelData& NewRadarConfig::LevelData(int level) const
{
    return RadarLevelDatasNew()[static_cast<std::size_t>(std::clamp(level, 0, GetMaxLevel()))];
}

int NewRadarConfig::GetCurrentLevelTime(int level) const
{
    return std::max(1, LevelData(level).time); // times are divided by it
}

} // namespace vistoro
