#pragma once

#include "core/GameTypes.h"

namespace engine {
template <class T> class Type;
}

namespace vistoro {

/// So many of one thing, as a reward.
struct BonusItem {
    static void Describe(engine::Type<BonusItem>& type);

    PropsType id {};
    int num = 0;
};

} // namespace vistoro
