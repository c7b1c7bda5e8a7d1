#pragma once

#include "core/GameEvent.h"
#include "engine/scene/Object.h"

namespace vistoro {

/// What the Find-it screen has for a lesson to point at. The entry or the map may be missing.
struct AreaTipTargets {
    engine::Ref<engine::Object> item; ///< the wanted entry of its bar
    engine::Ref<engine::Object> bubble; ///< shown by a tap on that entry
    engine::Ref<engine::Object> miniMap;
};

/// Asks the Find-it screen for them. It answers at once; its bar rises and shows its beginning.
struct AreaTipRequestTargetItemEvent : GameEvent {
    AreaTipRequestTargetItemEvent(std::size_t itemIndex, AreaTipTargets& targets)
        : itemIndex(itemIndex),
          targets(targets)
    {
    }
    std::size_t itemIndex;
    AreaTipTargets& targets;
};

} // namespace vistoro
