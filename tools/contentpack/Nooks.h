#pragma once

#include "contentpack/PairPlaces.h"
#include "contentpack/Places.h"
#include "engine/json/Json.h"

namespace contentpack {

/// Where a mode can hide what the map itself doesn't know: things of the events, targets, people.
struct Nook {
    engine::Vector2 foot; ///< world units
    int order = 0; ///< sorting order: in front of the picture, behind what covers it there
};

/// Who hides there. Of a thing at least half shows. Somebody stands behind something, hidden up to the legs, or on firm
/// ground. Neither hides a face.
enum class Guest { Thing, Person };

inline constexpr const char* NooksFile = "Nooks"; ///< one of each place

/// What that file says.
engine::Json FindNooks(const PlacePicture& picture, const std::vector<HidingPlace>& places);
/// Those of a map for such a guest, each level's in another order: people first where something stands in front.
std::vector<Nook> NooksOf(const Places& places, const std::string& map, Guest guest, const std::string& level);

} // namespace contentpack
