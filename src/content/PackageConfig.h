#pragma once

#include <string>

namespace vistoro {

/// The level files that ship with the game, so that a new player can begin at once:
/// the whole first map, and pictures and adapters for the first cards of the lists.
class PackageConfig {
public:
    static bool IsPackageAsset(const std::string& mapID, const std::string& assetID);
    /// A bundle of its own among the shipped files; the others are keyed assets.
    static bool IsAbAssets(const std::string& mapID, const std::string& assetID);
    /// The full path of a shipped bundle, or the address of a keyed asset. Thumbnails
    /// ship as ".png" in place of ".bundle"; the address still has the latter.
    static std::string GetPackagePath(const std::string& mapID, const std::string& assetID);

    /// The address of a shipped thumbnail's image.
    static std::string PictureAddress(std::string packagePath);

    /// The map that a new player plays first.
    static std::string NoviceMapID();
};

} // namespace vistoro
