#pragma once

#include "contentpack/Cache.h"
#include "contentpack/LevelFiles.h"

#include <memory>

namespace contentpack {

/// All places below maps/ as the files that the game loads. Drawing one takes a while, so each
/// file is made when it is first wanted and kept in the cache until a source of its place changes.
class Places {
public:
    /// `only`: as if this place were the only one.
    Places(std::filesystem::path maps, const Cache& cache, std::string only = {});

    std::vector<std::string> Names() const;
    /// Whether to make the files of this place, which a level list names. Raises a failure when there is no such place.
    bool IsWanted(const std::string& place) const;
    Light LightOf(const std::string& place) const;
    /// One of `LevelFiles::Names`, or the `NooksFile`.
    std::filesystem::path File(const std::string& place, const std::string& name) const;

    /// Puts the first map's level into `content`, so that a new player can start at once. Returns
    /// what the game finds by name: that level's texts and the thumbnails of all places.
    engine::BundleWriter Ship(const std::filesystem::path& content) const;

private:
    Key KeyOf(const std::string& place) const;

    std::filesystem::path maps;
    const Cache& cache;
    std::string only;
    mutable std::string openName;
    mutable std::unique_ptr<LevelFiles> open; ///< the place that was drawn last
};

} // namespace contentpack
