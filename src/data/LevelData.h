#pragma once

#include <string>

namespace engine {
template <class T> class Type;
}

namespace vistoro {

/// A file on the content network.
struct AssetConfig {
    static void Describe(engine::Type<AssetConfig>& type);

    std::string name; ///< the end of its address; may hold folders
    std::string a_g; ///< its generation, part of its name in the cache; empty: it has none
    std::string i_g; ///< that of another platform; carried along

    std::string GetAssetUrl() const; ///< the end of its address
    const std::string& GetGeneration() const { return a_g; }
};

/// A map's name in every language.
struct Multilingual {
    static void Describe(engine::Type<Multilingual>& type);

    std::string en, zh, zh_TW, ja, ko, fr, de, ru, it, pt, es, nl, vi, tr, id, pl, ms, th, el, ar, he, sv, da, no, fi,
        _is, fil, pt_BR, cs, uk;
};

/// The camera and the adapter of a map's coin level.
struct CoinLevelConfig {
    static void Describe(engine::Type<CoinLevelConfig>& type);

    float camera_pos_x = 0, camera_pos_y = 0, camera_size = 0;
    AssetConfig adapter;

    const std::string& AdapterGeneration() const { return adapter.a_g; }
};

/// One map of a level list.
struct LevelData {
    static void Describe(engine::Type<LevelData>& type);

    std::string map_id; ///< unique over all lists; part of the names of the map's files and records
    AssetConfig base_map, base_scene;
    std::string thumbnail; ///< bundle name without ending
    bool has_waves = false; ///< closed quarters lie under water, not under clouds
    Multilingual multilingual;
    int difficulty = 0, weight = 0;
    AssetConfig findit_adapter, findit_treasure_pos;
    AssetConfig match_adapter, match_treasure_pos;
    CoinLevelConfig coin_level_config;
    std::string unlock_time; ///< "yyyyMMddTHHmmss", local; empty: always open

    const std::string& MapID() const { return map_id; }
    bool IsUnLock() const; ///< may be played by now
    bool IsShowList() const; ///< open, or opens within a week
    std::string GetTimeString() const; ///< until it opens: "3d 5h" or "07:04:59"; empty when nobody can tell
    std::string GetLevelName() const; ///< in the player's language
    const std::string& GetEnglishId() const { return multilingual.en.empty() ? map_id : multilingual.en; }

    // Addresses of the map's files on the content network.

    std::string GetMapUrl() const;
    std::string GetSceneUrl() const;
    std::string GetFinditAdapterUrl() const;
    std::string GetFinditTreasurePos() const;
    std::string GetMatchAdapterUrl() const;
    std::string GetMatchTreasurePos() const;
    std::string GetCoinAdapterUrl() const;
    std::string GetThumbnailUrl() const;
    std::string GetPictureAssetUrl() const;
};

} // namespace vistoro
