#include "contentpack/NetworkFolder.h"

#include "content/HTXOR.h"
#include "content/TypesMapConfig.h"
#include "contentpack/Nooks.h"
#include "data/CDNConst.h"
#include "engine/json/Json.h"
#include "engine/types/Failure.h"

#include <map>

namespace contentpack {

namespace fs = std::filesystem;
using vistoro::CDNConst;
using vistoro::LevelData;

namespace {

/// As the game expects scrambled bundles: behind four zeros.
Bytes Scramble(Bytes bundle, std::uint8_t key)
{
    vistoro::HTXOR::XORBytes(bundle, true, key, 0);
    bundle.insert(bundle.begin(), 4, 0);
    return bundle;
}

} // namespace

void WriteNetworkFolder(
    const std::vector<LevelData>& maps, const Places& places, const fs::path& folder, std::uint8_t scrambleKey)
{
    std::map<std::string, std::string> owners; // of what is written
    for (const LevelData& level : maps) {
        const std::string& map = level.map_id;
        if (!places.IsWanted(map)) {
            continue;
        }
        const auto write = [&](const std::string& path, const std::string& name, bool isScrambled = false) {
            if (const std::string& owner = owners.emplace(path, map).first->second; owner != map) {
                throw engine::FormatFailure(
                    "assets/data/LevelConfigs: '" + map + "' names a file of '" + owner + "': " + path);
            }
            const fs::path made = places.File(map, name), goal = folder / path;
            fs::create_directories(goal.parent_path());
            if (isScrambled) {
                UpdateFile(goal, Scramble(ReadFile(made), scrambleKey));
            } else {
                LinkFile(made, goal);
            }
        };
        const fs::path level_files = fs::path("assets/release") / CDNConst::Android;
        const auto at = [&](const char* kind, const vistoro::AssetConfig& asset) {
            return level_files / kind / asset.name;
        };
        write(at(CDNConst::baseMapDir, level.base_map), "MapAsset");
        write(at(CDNConst::baseSceneDir, level.base_scene), "SceneAsset");
        write(at(CDNConst::finditAdapterDir, level.findit_adapter), "AdapterAsset");
        write(at(CDNConst::finditTreasurePosDir, level.findit_treasure_pos), "TreasurePosAsset.json");
        write(at(CDNConst::matchAdapterDir, level.match_adapter), "AdapterAssetMatch");
        write(at(CDNConst::matchTreasurePosDir, level.match_treasure_pos), "TreasurePosAssetMatch.json");
        write(at(CDNConst::coinAdapterDir, level.coin_level_config.adapter), map + "_coin.ab", true);
        write("assets/main_thumbnail_bundle/Android/" + level.thumbnail + ".bundle", map + ".bundle");
        write("assets/picture_bundle/Android/picture_" + map + ".bundle", "picture_" + map + ".bundle");
        places.File(map, NooksFile); // for the other modes, before the next place is drawn
    }
}

fs::path ServerPath(const fs::path& folder, const std::string& address)
{
    const fs::path path = folder / address.substr(1, address.find('?') - 1);
    fs::create_directories(path.parent_path());
    return path;
}

void WriteLevelLists(const fs::path& lists, const fs::path& folder)
{
    vistoro::TypesMapConfig section;
    section.OnInitDefaultValue();
    const std::pair<const char*, std::string*> paths[] = { { "normal", &section.normal },
        { "premium", &section.premium }, { "Challenge", &section.challenge }, { "Events", &section.events },
        { "WhereIs", &section.where_is } };
    for (const auto& [name, path] : paths) {
        const Bytes text = ReadFile(lists / name);
        const fs::path goal = folder / *path;
        fs::create_directories(goal.parent_path());
        UpdateFile(goal, text);
        constexpr std::size_t Enough = 12; // of the check sum, to tell two versions apart
        *path += "?generation=" + Key("level list").Add(text).Text().substr(0, Enough);
    }
    engine::Json values = engine::Json::Object();
    values.Set(section.remoteKey(), section.ToJson());
    const std::string text = values.Print();
    UpdateFile(folder / "remote_values.json", { reinterpret_cast<const std::uint8_t*>(text.data()), text.size() });
}

} // namespace contentpack
