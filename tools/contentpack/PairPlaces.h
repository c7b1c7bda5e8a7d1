#pragma once

#include "contentpack/PlacePicture.h"

#include <optional>

namespace contentpack {

/// Where something can hide, and the sorting order that puts it between the scenery there.
struct HidingPlace {
    engine::Vector2 foot;
    double depth = 0;
    int order = 0;
    Footing footing = Footing::None;
    bool hasCover = true; ///< the scene lays over it what stands in front
};

/// Finds places for the pairs of the Match level among those where the main level hides its
/// things: there, what stands in front is cut out already. Pairs are spread over the whole picture,
/// and twins lie far enough from each other that one has to look for them.
class PairPlaces {
public:
    PairPlaces(const Place& place, const PlacePicture& picture, std::vector<HidingPlace> places);

    /// For two things of this look; they are taken then. None when there is no such pair left.
    std::optional<std::pair<HidingPlace, HidingPlace>> Take(const std::string& look);

private:
    bool CanBeSeen(const std::string& look, const HidingPlace& at) const;

    const Place& place;
    const PlacePicture& picture;
    std::vector<HidingPlace> free; ///< each one as far as possible from all before
};

} // namespace contentpack
