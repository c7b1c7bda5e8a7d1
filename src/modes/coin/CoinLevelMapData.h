#pragma once

#include "core/ILData.h"
#include "engine/types/OrderedMap.h"
#include "engine/types/Vector.h"

#include <string>
#include <vector>

namespace engine {
template <class T> class Type;
}

namespace vistoro {

/// A place for a coin.
struct CoinData {
    static void Describe(engine::Type<CoinData>& type);

    static constexpr int Many = 2; ///< the size of a purse; all others are single coins

    std::string path; ///< of the thing in the picture that it rides on, with a "/" before it
    std::string name; ///< of its template
    engine::Vector3 locPos;
    engine::Vector3 rotate; ///< degrees
    int layer = 0; ///< sorting order
    int sizeType = 0;
};

/// The file of a map's coin level.
struct CoinLevelMapData {
    static void Describe(engine::Type<CoinLevelMapData>& type);

    std::vector<CoinData> AnimationCoinDatas; ///< all of these are placed
    std::vector<CoinData> CoinDatas; ///< of these as many as the settings say, drawn anew each time
    engine::OrderedMap<std::string, ILData> IlDatas; ///< names of the coins
    engine::OrderedMap<std::string, engine::Vector3> scaling; ///< by name
};

} // namespace vistoro
