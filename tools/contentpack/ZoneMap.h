#pragma once

#include "engine/render/Texture.h"
#include "engine/types/Vector.h"

#include <map>
#include <string>

namespace contentpack {

/// Which parts of a place's ground are beach, path, meadow: every element of ground.svg with an id.
class ZoneMap {
public:
    void SetGround(std::string svg, std::string file);
    /// What is wrong with these names; empty when nothing is.
    std::string MistakeIn(const std::vector<std::string>& names) const;
    /// Whether the point lies in one of the zones and in none with a '-': `meadow,-path`.
    bool Contains(const std::vector<std::string>& names, engine::Vector2 point) const;

private:
    bool IsIn(const std::string& zone, engine::Vector2 point) const;

    std::string ground, source;
    mutable std::map<std::string, engine::Pixels> masks; ///< drawn when first asked for
};

} // namespace contentpack
