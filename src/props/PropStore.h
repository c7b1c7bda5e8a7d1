#pragma once

#include "core/GameTypes.h"

namespace vistoro {

/// Where the prop buttons lead when the player has none left.
class PropStore {
public:
    static void Show(PropsType propsType);
};

} // namespace vistoro
