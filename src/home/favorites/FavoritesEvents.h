#pragma once

#include "core/GameEvent.h"
#include "engine/types/Callback.h"
#include "engine/types/Vector.h"

namespace vistoro {

// For the favourites button of the home screen, into which finished pictures fly.

/// It lies above all popups, or at its own place again.
struct FavoritesBtnSrotingOrderToTopEvent : GameEvent { };
struct FavoritesBtnSrotingOrderToNormalEvent : GameEvent { };

/// Asks where it is, in the interface's world; answered at once.
struct GetFavoritesBtnPosEvent : GameEvent {
    explicit GetFavoritesBtnPosEvent(engine::Callback<void(const engine::Vector3&)> getAction)
        : getAction(std::move(getAction))
    {
    }
    engine::Callback<void(const engine::Vector3&)> getAction;
};

/// Something has landed in it.
struct FavoritesBtnScaleAnimationEvent : GameEvent { };

} // namespace vistoro
