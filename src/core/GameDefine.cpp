#include "core/GameDefine.h"

#include "engine/app/App.h"
#include "engine/scene/ObjectPool.h"
#include "engine/storage/Folders.h"
#include "engine/storage/Preferences.h"

#include <array>
#include <limits>

namespace vistoro {

namespace {

/// Made on first use; the folder may not change after it.
struct Paths {
    std::string dataRootPath = engine::Folders::Persistent();
    std::string GameGlobalLocalData = dataRootPath + "/GameGlobalData/LocalData.json";
    std::string GameConfigDir = dataRootPath + "/GameConfig/";
};

struct Path {
    std::vector<engine::Vector3> points;
};

std::string StampKey(ELevelType levelType, const std::string& id)
{
    return engine::EnumName(levelType) + "_" + id + "_timestamp";
}

} // namespace

const std::string& GameDefine::dataRootPath()
{
    return engine::PerRun<Paths>().dataRootPath;
}
const std::string& GameDefine::GameGlobalLocalData()
{
    return engine::PerRun<Paths>().GameGlobalLocalData;
}
const std::string& GameDefine::GameConfigDir()
{
    return engine::PerRun<Paths>().GameConfigDir;
}

std::vector<engine::Vector3>& GameDefine::TreasureCollectEffectTweenPath()
{
    return engine::PerRun<Path>().points;
}

const std::string& GameDefine::GetSoundName(ESoundType eSoundType)
{
    static const std::array<std::string, 43> names { "", "bg", "btn_click", "hint", "success", "treasure_collect",
        "treasure_click", "click_error", "balloon", "count_down", "count_down_fail", "chest_open", "coin_collect",
        "audio_count_down", "audio_click_error", "audio_event_success", "audio_get_prop", "audio_unlock_area",
        "audio_click_coin", "audio_radar_tips", "radar", "button_1_new", "button_2_new", "coin_hit_01", "coin_hit_02",
        "coin_hit_03", "coin_hit_04", "coin_hit_05", "leida_unlock", "good", "nice", "amazing", "sweep_away", "ka",
        "area_opens", "compass_starts", "zone_bubble", "spark", "day_star", "speech", "mystery_revealed", "card_won",
        "owl" };
    const auto index = static_cast<std::size_t>(eSoundType);
    if (index >= names.size()) {
        throw engine::ArgumentOutOfRange("there is no sound " + std::to_string(index), "eSoundType");
    }
    return names[index];
}

engine::ObjectPool& GameDefine::CommonPool()
{
    return engine::ObjectPool::Named(PoolName_Common);
}

std::int64_t GameDefine::GetLevelResourcesLastTimeStamp(ELevelType levelType, const std::string& id)
{
    return engine::Preferences::GetInt64(StampKey(levelType, id), std::numeric_limits<std::int32_t>::min());
}
void GameDefine::SetLevelResourcesLastTimeStamp(ELevelType levelType, const std::string& id, std::int64_t stamp)
{
    engine::Preferences::SetInt64(StampKey(levelType, id), stamp);
}

} // namespace vistoro
