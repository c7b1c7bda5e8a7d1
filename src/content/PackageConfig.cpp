#include "content/PackageConfig.h"

#include "core/PlatformUtil.h"
#include "data/SROptions.h"

#include <algorithm>
#include <array>
#include <string_view>

namespace vistoro {

namespace {

constexpr const char* noviceMapId = "hawaii";

constexpr std::array<std::string_view, 32> adressableKey { "newyork/newyork.png", "magic/magic.png", "lamp/lamp.png",
    "marsbase/marsbase.png", "yummy/yummy.png", "cliffvillage/cliffvillage.png", "frostfire/frostfire.png",
    "giant/giant.png", "grandmall/grandmall.png",

    "ocean/Balloon_1_ocean.png", "candy/Balloon_34_candy.png", "royal/Balloon_18_royal.png",
    "christmas/Balloon_5_christmas.png", "film/Balloon_21_film.png",

    "ocean/Thief_1_ocean.png", "zoo/Thief_9_zoo.png", "sports/Thief_13_sports.png", "skycity/Thief_6_skycity.png",
    "music/Thief_22_music.png",

    "ocean/Puppies_1_ocean.png", "tech/Puppies_10_tech.png", "royal/Puppies_15_royal.png", "film/Puppies_19_film.png",
    "zoo/Puppies_8_zoo.png",

    "ocean/Diamond_2_ocean.png", "film/Diamond_19_film.png", "sports/Diamond_13_sports.png",
    "music/Diamond_21_music.png", "west/Diamond_34_west.png",

    "hawaii/TreasurePosAsset.json", "hawaii/TreasurePosAssetMatch.json", "hawaii/hawaii.png" };

constexpr std::array<std::string_view, 8> abKey { "ocean/Balloon_1_ocean_balloon.ab",
    "ocean/Diamond_2_ocean_diamond.ab", "ocean/Puppies_1_ocean_puppies.ab", "ocean/Thief_1_ocean_thief.ab",

    "hawaii/AdapterAsset", "hawaii/AdapterAssetMatch", "hawaii/MapAsset", "hawaii/SceneAsset" };

} // namespace

bool PackageConfig::IsPackageAsset(const std::string& mapID, const std::string& assetID)
{
    const std::string key = PictureAddress(mapID + "/" + assetID);
    return IsAbAssets(mapID, assetID)
        || std::find(adressableKey.begin(), adressableKey.end(), key) != adressableKey.end();
}

bool PackageConfig::IsAbAssets(const std::string& mapID, const std::string& assetID)
{
    return std::find(abKey.begin(), abKey.end(), mapID + "/" + assetID) != abKey.end();
}

std::string PackageConfig::GetPackagePath(const std::string& mapID, const std::string& assetID)
{
    const std::string key = mapID + "/" + assetID;
    return IsAbAssets(mapID, assetID)
        ? PlatformUtil::GetSteamingAssetsPath(std::string(PlatformUtil::GetPlatformName()) + "/" + key)
        : key;
}

std::string PackageConfig::PictureAddress(std::string packagePath)
{
    constexpr std::string_view BundleEnding = ".bundle";
    if (const std::size_t ending = packagePath.find(BundleEnding); ending != packagePath.npos) {
        packagePath.replace(ending, BundleEnding.size(), ".png");
    }
    return packagePath;
}

std::string PackageConfig::NoviceMapID()
{
    const std::string test = SROptions::cheatEnableTestNoviceMap() ? SROptions::cheatNoviceMapID() : "";
    return test.empty() ? noviceMapId : test;
}

} // namespace vistoro
