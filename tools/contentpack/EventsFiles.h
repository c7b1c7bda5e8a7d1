#pragma once

#include "contentpack/PieceLibrary.h"
#include "contentpack/Places.h"
#include "data/EventsTypesLevelConfig.h"
#include "engine/json/Json.h"
#include "engine/render/Texture.h"

namespace contentpack {

/// The levels of the daily events. Each theme has one file for all its levels: its things, and
/// where they lie on which map. A level keeps to one quarter of the picture.
class EventsFiles {
public:
    /// `art` has the list of the themes, and those of their things that no map knows. All
    /// others are pieces of the maps.
    EventsFiles(const Places& places, const Cache& cache, std::filesystem::path maps, std::filesystem::path art);

    /// Writes all files to where the game asks for them on a content server.
    void Write(vistoro::EventsTypesLevelConfig list, const std::filesystem::path& folder) const;

private:
    Bytes Adapter(int theme, const std::vector<vistoro::EventLevelData>& levels) const;
    engine::Json Level(int theme, const vistoro::EventLevelData& level, const engine::Json::List& things) const;
    engine::Json Names(const engine::Json::List& things) const;

    /// A thing with nothing around it.
    struct Drawing {
        Bytes svg;
        engine::Vector2 size; ///< of the svg, its own units
        double worldUnit = 0; ///< units of the drawing that are one in the world
    };
    Drawing Find(const std::string& thing) const;

    const Places& places;
    const Cache& cache;
    std::filesystem::path art;
    PieceLibrary pieces;
    engine::Json names;
};

} // namespace contentpack
