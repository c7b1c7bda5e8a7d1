#pragma once

#include "engine/types/Ref.h"

namespace engine {
class Graphic;
}

namespace vistoro {

/// Draws graphics of locked things in grey tones.
class UIGray {
public:
    static void SetUIGray(const engine::Ref<engine::Graphic>& graphic);
    static void Recovery(const engine::Ref<engine::Graphic>& graphic);
};

} // namespace vistoro
