#pragma once

#include "engine/types/Ref.h"

namespace engine {
class Object;
}

namespace vistoro {

/// The light behind a thing that the player holds in a Match level. It is a part of the
/// thing, so it moves, breathes and goes with it.
class TreasureWhiteBackground {
public:
    static void SetTreasureWhiteBackground(const engine::Ref<engine::Object>& item);
    static void Recycle(const engine::Ref<engine::Object>& item); ///< takes it away
};

} // namespace vistoro
