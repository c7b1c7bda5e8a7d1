#pragma once

#include "core/GameTypes.h"
#include "engine/types/Callback.h"

#include <string>

namespace engine {
class Sprite;
}

namespace vistoro {

// What the level engine shows the screens with that lead on from a level.

/// For `NewPictureView`: the picture is finished.
struct NewPictureViewData {
    std::string mapId;
    ELevelType levelType = ELevelType::Find_It;
    EMainType eMainType = EMainType::Free;
};

/// For `NewAreaUnlockView`: another quarter of the picture is open. Whichever way the view
/// closes, it runs `unlockMapArea` once.
struct NewAreaUnlockData {
    std::string mapId;
    int area = 0;
    engine::Ref<engine::Sprite> picture; ///< of the quarter; may be none
    engine::Action unlockMapArea; ///< the cover parts
    engine::Callback<void(engine::Action arrived)> moveCamera; ///< after that, when the player wants to go there
};

} // namespace vistoro
