#pragma once

#include "engine/assets/Manifest.h"

#include <cstdint>
#include <vector>

namespace engine {

/// Makes the containers that `Bundle` reads. The same content always gives the
/// same bytes. Used by the content tool and by tests.
class BundleWriter {
public:
    explicit BundleWriter(std::string name) { manifest.name = std::move(name); }

    /// A text, template, scene, sound, font or picture with the file that holds it.
    void Add(AssetEntry asset, std::vector<std::uint8_t> file);
    void AddText(AssetType type, std::string name, std::string_view text);
    /// PNG, JPEG or `PackedPixels`; serves as texture and as sprite.
    void AddPicture(std::string name, std::vector<std::uint8_t> file, float pixelsPerUnit = 100);
    /// `atlas.pages` is filled in here: one name for each of the picture files.
    void AddAtlas(AssetEntry atlas, std::vector<std::vector<std::uint8_t>> pages);

    const Manifest& Content() const { return manifest; }
    std::vector<std::uint8_t> Finish() const;

private:
    struct File {
        std::string name;
        std::vector<std::uint8_t> bytes;
    };
    Manifest manifest;
    std::vector<File> files;
};

} // namespace engine
