#include "data/LevelData.h"

#include "engine/types/Type.h"

namespace vistoro {

void AssetConfig::Describe(engine::Type<AssetConfig>& type)
{
    type.Field("name", &AssetConfig::name);
    type.Field("a_g", &AssetConfig::a_g);
    type.Field("i_g", &AssetConfig::i_g);
}

void Multilingual::Describe(engine::Type<Multilingual>& type)
{
    using M = Multilingual;
    const std::pair<const char*, std::string M::*> members[] = { { "en", &M::en }, { "zh", &M::zh },
        { "zh_TW", &M::zh_TW }, { "ja", &M::ja }, { "ko", &M::ko }, { "fr", &M::fr }, { "de", &M::de },
        { "ru", &M::ru }, { "it", &M::it }, { "pt", &M::pt }, { "es", &M::es }, { "nl", &M::nl }, { "vi", &M::vi },
        { "tr", &M::tr }, { "id", &M::id }, { "pl", &M::pl }, { "ms", &M::ms }, { "th", &M::th }, { "el", &M::el },
        { "ar", &M::ar }, { "he", &M::he }, { "sv", &M::sv }, { "da", &M::da }, { "no", &M::no }, { "fi", &M::fi },
        { "_is", &M::_is }, { "fil", &M::fil } };
    for (const auto& [name, member] : members) {
        type.Field(name, member);
    }
}

void CoinLevelConfig::Describe(engine::Type<CoinLevelConfig>& type)
{
    type.Field("camera_pos_x", &CoinLevelConfig::camera_pos_x);
    type.Field("camera_pos_y", &CoinLevelConfig::camera_pos_y);
    type.Field("camera_size", &CoinLevelConfig::camera_size);
    type.Field("adapter", &CoinLevelConfig::adapter);
}

void LevelData::Describe(engine::Type<LevelData>& type)
{
    type.Field("map_id", &LevelData::map_id);
    type.Field("base_map", &LevelData::base_map);
    type.Field("base_scene", &LevelData::base_scene);
    type.Field("thumbnail", &LevelData::thumbnail);
    type.Field("multilingual", &LevelData::multilingual);
    type.Field("difficulty", &LevelData::difficulty);
    type.Field("weight", &LevelData::weight);
    type.Field("findit_adapter", &LevelData::findit_adapter);
    type.Field("findit_treasure_pos", &LevelData::findit_treasure_pos);
    type.Field("match_adapter", &LevelData::match_adapter);
    type.Field("match_treasure_pos", &LevelData::match_treasure_pos);
    type.Field("coin_level_config", &LevelData::coin_level_config);
    type.Field("unlock_time", &LevelData::unlock_time);
}

} // namespace vistoro
