#pragma once

#include "contentpack/Places.h"
#include "data/ChallengeTypesLevelConfig.h"

namespace contentpack {

/// The levels of the challenges. The first ones keep to a quarter of the picture, the last ones use
/// all of it.
class ChallengeFiles {
public:
    /// `art` has a drawing for each kind of challenge.
    ChallengeFiles(const Places& places, const Cache& cache, std::filesystem::path art)
        : places(places),
          cache(cache),
          art(std::move(art))
    {
    }

    /// Writes the files of all levels to where the game asks for them on a content server.
    void Write(vistoro::ChallengeTypesLevelConfig list, const std::filesystem::path& folder) const;

private:
    Bytes Adapter(vistoro::ChallengeType type, int index, const vistoro::ChallengeLevelData& level) const;

    const Places& places;
    const Cache& cache;
    std::filesystem::path art;
};

} // namespace contentpack
