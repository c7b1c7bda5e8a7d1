#pragma once

#include "contentpack/Light.h"
#include "engine/json/Json.h"

#include <filesystem>
#include <vector>

namespace contentpack {

/// Where the parts of a place come from: the shared folder, its own, and when it is a variant,
/// that of its base between them.
struct PlaceSources {
    explicit PlaceSources(const std::filesystem::path& folder);

    std::filesystem::path shared, base, own; ///< `base` and `own` are the same when it is no variant
    std::vector<std::filesystem::path> borrowed; ///< other places whose things to find can be hidden here, read first
    engine::Json settings = engine::Json::Object(); ///< place.json over that of the base
    Light light;

    bool IsVariant() const { return base != own; }
    /// In this order, so that later ones replace what earlier ones have.
    std::vector<std::filesystem::path> Folders() const;
    /// These files of all folders that have one.
    std::vector<std::filesystem::path> Files(const std::string& name) const;
};

} // namespace contentpack
