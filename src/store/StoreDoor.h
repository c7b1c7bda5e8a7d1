#pragma once

#include "core/GameTypes.h"

#include <string>
#include <variant>

namespace vistoro {

/// The way from any screen to what is for sale. Screens say what the player is after, never
/// which view sells it.
class StoreDoor {
public:
    enum class Offer { Everything, NoAds, Subscription };
    struct Map {
        std::string id;
    };
    using What = std::variant<PropsType, Offer, Map>; ///< coins count as props
    enum class From { Home, Level, VitalityInfo };

    static void Open(const What& what, From from);
};

} // namespace vistoro
