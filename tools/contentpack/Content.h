#pragma once

#include "contentpack/Cache.h"
#include "engine/assets/BundleWriter.h"
#include "engine/json/Json.h"

#include <string>
#include <vector>

namespace contentpack {

/// A file of the sources.
struct Source {
    std::string path; ///< from the repository's root, as messages name it
    std::string name; ///< from the folder that was asked for, without its ending
    std::string ending; ///< ".svg"
    Bytes bytes;

    std::string_view Text() const { return { reinterpret_cast<const char*>(bytes.data()), bytes.size() }; }
};

/// The sources of everything that ships with the game, and the bundles made of
/// them. assets/README.md tells artists and writers what goes where.
class Content {
public:
    Content(std::filesystem::path sources, const Cache& cache);

    /// Makes all bundles and their catalogue in `folder`. Raises a failure that names the
    /// file for a source that cannot be used.
    void Write(const std::filesystem::path& folder) const;

private:
    using Labels = std::vector<std::string>;

    void ReadLabels();
    Labels LabelsFor(const std::string& address) const;

    engine::BundleWriter Views() const; ///< templates, scenes, animations, looks
    engine::BundleWriter Texts() const; ///< texts, settings and other data
    engine::BundleWriter Sounds() const;
    engine::BundleWriter Fonts() const;
    /// The bundle of one atlas, out of the cache when nothing in it has changed.
    std::filesystem::path Atlas(const std::string& name) const;
    Bytes MakeAtlas(const std::string& name, const std::vector<Source>& pictures, const engine::Json& settings) const;

    void Add(engine::BundleWriter& bundle, engine::AssetType type, std::string address, Source file) const;
    /// All files below the folder of the sources, sorted by name; notes are left out.
    std::vector<Source> FilesBelow(const std::string& folder) const;

    std::filesystem::path sources;
    const Cache& cache;
    std::vector<std::pair<std::string, Labels>> labels; ///< by address pattern
};

} // namespace contentpack
