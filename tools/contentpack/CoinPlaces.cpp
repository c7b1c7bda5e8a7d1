#include "contentpack/CoinPlaces.h"

#include "engine/assets/Container.h"
#include "engine/json/Json.h"
#include "engine/types/Failure.h"

namespace contentpack {

using engine::Json;

namespace {

/// The scene keeps the covers of the main level's finds in all modes. Whoever else stands there is not hidden by them.
constexpr int AboveCovers = 1000;

Json ReadText(const std::filesystem::path& bundle, const std::string& name)
{
    const engine::Container container(bundle.string(), 0);
    for (const engine::AssetEntry& asset : container.GetManifest().assets) {
        if (asset.type == engine::AssetType::Text && asset.name == name) {
            const Bytes text = container.Read(asset.file);
            return Json::Parse(std::string(text.begin(), text.end()), name);
        }
    }
    throw engine::KeyNotFound(bundle.string() + " has no text '" + name + "'");
}

} // namespace

std::vector<CoinPlace> CoinPlacesOf(const Places& places, const std::string& map)
{
    std::vector<CoinPlace> all;
    const Json coins = ReadText(places.File(map, map + "_coin.ab"), "CoinLevelMapData");
    for (const Json& coin : coins["CoinDatas"].Items()) {
        const Json& place = coin["locPos"];
        all.push_back({ { static_cast<float>(place["x"].ToNumber()), static_cast<float>(place["y"].ToNumber()) },
            static_cast<int>(coin["layer"].ToInteger()) + AboveCovers });
    }
    return all;
}

} // namespace contentpack
