#pragma once

#include "core/GameTypes.h"

#include <string>

namespace engine {
template <class T> class Type;
}

namespace vistoro {

/// So many of one thing, as a reward.
struct BonusItem {
    static void Describe(engine::Type<BonusItem>& type);

    BonusItem() = default;
    BonusItem(PropsType id, int num) : id(id), num(num) { }
    /// "Compass,5" or "90004,5"; 0 for what can't be read.
    explicit BonusItem(const std::string& text);

    PropsType id {};
    int num = 0;
};

} // namespace vistoro
