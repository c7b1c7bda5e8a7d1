#pragma once

#include "contentpack/Places.h"
#include "data/WhereIsTypesLevelConfig.h"

namespace contentpack {

/// The Where-is levels: the library of the characters, their cards, and for each map where they
/// may stand. Between them stand their look-alikes, who lack one thing: a hat, a scarf, a bag.
class WhereIsFiles {
public:
    /// `art` has two drawings of each character: "otto.svg" and "otto-twin.svg".
    WhereIsFiles(const Places& places, const Cache& cache, std::filesystem::path art);

    /// Writes all files to where the game asks for them on a content server.
    void Write(vistoro::WhereIsTypesLevelConfig list, const std::filesystem::path& folder) const;

private:
    Bytes Library() const;
    Bytes Level(const std::string& map) const;
    Bytes Card(const std::string& character) const;
    engine::Pixels Draw(const std::string& drawing, double height) const; ///< pixels
    engine::Pixels DrawWaving(const std::string& character, const std::string& hand) const;

    const Places& places;
    const Cache& cache;
    std::filesystem::path art;
    std::vector<std::string> characters;
};

} // namespace contentpack
