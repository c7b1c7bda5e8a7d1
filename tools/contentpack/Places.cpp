#include "contentpack/Places.h"

#include "MakerVersions.h"
#include "contentpack/Parallel.h"
#include "engine/types/Failure.h"

#include <algorithm>

namespace contentpack {

namespace fs = std::filesystem;

namespace {

constexpr const char* FirstMap = "hawaii";

} // namespace

Places::Places(fs::path folder, const Cache& cache, std::string only)
    : maps(std::move(folder)),
      cache(cache),
      only(std::move(only))
{
}

bool Places::IsWanted(const std::string& place) const
{
    if (!fs::exists(maps / place / "place.json")) {
        throw engine::FormatFailure("assets/data/LevelConfigs: there is no '" + place + "/place.json' in maps");
    }
    return only.empty() || only == place;
}

Light Places::LightOf(const std::string& place) const
{
    return PlaceSources(maps / place).light;
}

std::vector<std::string> Places::Names() const
{
    std::vector<std::string> names;
    if (fs::exists(maps)) {
        for (const fs::directory_entry& entry : fs::directory_iterator(maps)) {
            if (fs::exists(entry.path() / "place.json") && (only.empty() || only == entry.path().filename())) {
                names.push_back(entry.path().filename());
            }
        }
    }
    std::sort(names.begin(), names.end());
    return names;
}

Key Places::KeyOf(const std::string& place) const
{
    std::vector<fs::path> files;
    const PlaceSources sources(maps / place);
    std::vector<fs::path> folders = sources.Folders();
    folders.insert(folders.end(), sources.borrowed.begin(), sources.borrowed.end());
    for (const fs::path& folder : folders) {
        for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder)) {
            if (entry.is_regular_file()) {
                files.push_back(entry.path());
            }
        }
    }
    std::sort(files.begin(), files.end());
    Key key = Key("place").Add(PlaceVersion).Add(PictureVersion).Add(AtlasVersion);
    for (const fs::path& file : files) {
        key.Add(file.lexically_relative(maps).string()).Add(ReadFile(file));
    }
    return key;
}

fs::path Places::File(const std::string& place, const std::string& name) const
{
    return cache.File(KeyOf(place).Add(name), [&] {
        if (name == place + ".png" && openName != place) {
            return LevelFiles::Thumbnail(maps / place);
        }
        if (open == nullptr || openName != place) {
            open = std::make_unique<LevelFiles>(maps / place);
            openName = place;
            std::string all;
            for (const std::string& mistake : open->Mistakes()) {
                all += (all.empty() ? "" : "\n") + mistake;
            }
            if (!all.empty()) {
                open = nullptr;
                throw engine::FormatFailure(all);
            }
        }
        return open->Make(name);
    });
}

engine::BundleWriter Places::Ship(const fs::path& content) const
{
    engine::BundleWriter bundle("maps");
    const std::vector<std::string> names = Names();
    InParallel(names.size(), [&](std::size_t i) { File(names[i], names[i] + ".png"); }); // small pictures alone
    for (const std::string& place : names) {
        bundle.AddPicture(place + "/" + place + ".png", ReadFile(File(place, place + ".png")));
        if (place != FirstMap) {
            continue;
        }
        for (const char* name : { "TreasurePosAsset.json", "TreasurePosAssetMatch.json" }) {
            const Bytes text = ReadFile(File(place, name));
            bundle.AddText(engine::AssetType::Text, place + "/" + name,
                { reinterpret_cast<const char*>(text.data()), text.size() });
        }
        const fs::path folder = content / "Android" / place;
        fs::create_directories(folder);
        for (const char* name : { "MapAsset", "SceneAsset", "AdapterAsset", "AdapterAssetMatch" }) {
            fs::copy_file(File(place, name), folder / name);
        }
    }
    return bundle;
}

} // namespace contentpack
