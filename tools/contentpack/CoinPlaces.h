#pragma once

#include "contentpack/Places.h"

namespace contentpack {

/// A place where something small can stand in a picture.
struct CoinPlace {
    engine::Vector2 position; ///< world units
    int layer = 0; ///< sorting order
};

/// Where a map's coin hunt has its coins: spread over the whole picture, and checked. Other
/// modes put their people there.
std::vector<CoinPlace> CoinPlacesOf(const Places& places, const std::string& map);

} // namespace contentpack
