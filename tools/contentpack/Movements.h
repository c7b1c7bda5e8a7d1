#pragma once

#include "contentpack/PlaceSources.h"
#include "engine/types/Vector.h"

#include <map>
#include <string>

namespace contentpack {

/// How things move in the game: the clips of a place, and the objects that play them.
class Movements {
public:
    explicit Movements(const PlaceSources& sources);

    const std::map<std::string, std::string>& Clips() const { return clips; } ///< texts by name

    /// An object that stays, with a child `body` that the clip moves. No two keep one rhythm,
    /// unless the place wants it.
    engine::Json Object(const std::string& name, engine::Vector2 position, const std::string& clip, engine::Json body,
        bool restsFirst = false) const;

    /// The game hides what is out of sight in square cells. Whether something of this size can be
    /// hidden with its cell, and nobody sees it vanish. In world units.
    bool StaysInItsCell(const std::string& clip, engine::Vector2 middle, engine::Vector2 size) const;

private:
    bool KeepsStep(const std::string& name) const;
    const std::string& Clip(const std::string& name) const;

    std::map<std::string, std::string> clips;
    engine::Json together; ///< lists of names
    std::string place;
};

} // namespace contentpack
