#include "props/RadarConfig.h"

#include "data/GameConfig.h"
#include "data/NewRadarConfig.h"
#include "data/PlayerDataMgr.h"
#include "engine/types/Type.h"

namespace vistoro {

void RadarConfig::RadarConfigSon::Describe(engine::Type<RadarConfigSon>& type)
{
    type.Field("have_hint_open", &RadarConfigSon::have_hint_open);
    type.Field("interval_time", &RadarConfigSon::interval_time).Range(1, 86400);
    type.Field("max_times", &RadarConfigSon::max_times);
    type.Field("level_range_min", &RadarConfigSon::level_range_min);
    type.Field("level_range_max", &RadarConfigSon::level_range_max);
    type.Field("select_model", &RadarConfigSon::select_model);
    type.Field("duration_time", &RadarConfigSon::duration_time).Range(1, 86400);
    type.Field("radar_time", &RadarConfigSon::radar_time).Range(1, 3600);
    type.Field("close_times", &RadarConfigSon::close_times);
    type.Field("add_time", &RadarConfigSon::add_time).Range(0, 86400);
    type.Field("guide_times", &RadarConfigSon::guide_times);
    type.Field("add_duration_time", &RadarConfigSon::add_duration_time).Range(0, 3600);
}

void RadarConfig::Describe(engine::Type<RadarConfig>& type)
{
    type.Attribute(RemoteConfigAttribute());
    type.Field("pay", &RadarConfig::pay);
    type.Field("free", &RadarConfig::free);
}

bool RadarConfig::FunctionOpen()
{
    return GameConfig::GetConfig<NewRadarConfig>()->radar_open_type == NewRadarConfig::ERadarOpen::radar;
}

const RadarConfig::RadarConfigSon& RadarConfig::RadarConfigAvailable() const
{
    return PlayerDataMgr::Instance().playerData->IsPayer ? pay : free;
}

} // namespace vistoro
