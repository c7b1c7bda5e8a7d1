#pragma once

#include "core/GameEvent.h"
#include "engine/types/Callback.h"

#include <functional>
#include <string>

namespace vistoro {

/// Asks the time quest which kind of thing it wants found; answered at once, or not at all. Until
/// the coins of a find have landed it is still the kind that was found.
struct IsLevelQuestTreasure : GameEvent {
    explicit IsLevelQuestTreasure(std::function<void(const std::string& nameId)> callBackAction)
        : callBackAction(std::move(callBackAction))
    {
    }
    std::function<void(const std::string& nameId)> callBackAction;
};

/// Asks the running Find-it level how many finds are left until the map is passed; answered at
/// once, or not at all.
struct GetRemainTreasureCount : GameEvent {
    explicit GetRemainTreasureCount(engine::Callback<void(int)> getRemainTreasureCountAction)
        : getRemainTreasureCountAction(std::move(getRemainTreasureCountAction))
    {
    }
    engine::Callback<void(int)> getRemainTreasureCountAction;
};

/// A lesson is about the quests: their widgets lie above its veil, or go back behind it.
struct SetContinuousTaskViewUIBgIsTop : GameEvent {
    explicit SetContinuousTaskViewUIBgIsTop(bool isTop) : isTop(isTop) { }
    bool isTop;
};
struct SetLevelQuestUIIsTop : GameEvent {
    explicit SetLevelQuestUIIsTop(bool isTop) : isTop(isTop) { }
    bool isTop;
};

} // namespace vistoro
