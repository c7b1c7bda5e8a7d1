#pragma once

#include "core/GameEvent.h"
#include "engine/types/Ref.h"

#include <string>

namespace vistoro {

class LevelItem;

/// The home screen was shown.
struct OnMainUIOnShowEvent : GameEvent { };

/// This card shows that map from now on.
struct CreateLevelItemEvent : GameEvent {
    CreateLevelItemEvent(std::string mapId, engine::Ref<::vistoro::LevelItem> levelItem)
        : mapId(std::move(mapId)),
          LevelItem(std::move(levelItem))
    {
    }
    std::string mapId;
    engine::Ref<::vistoro::LevelItem> LevelItem;
};

/// The list of free maps scrolls to the one that was chosen last.
struct FreeJumpToMapEvent : GameEvent { };

/// The list of free maps glides on, if the one that was chosen last is not wholly in sight.
struct FreeRevealMapEvent : GameEvent { };

/// The list of premium maps scrolls to this one.
struct AdvancedJumpToMapIDEvent : GameEvent {
    explicit AdvancedJumpToMapIDEvent(std::string mapId) : mapId(std::move(mapId)) { }
    std::string mapId;
};

} // namespace vistoro
