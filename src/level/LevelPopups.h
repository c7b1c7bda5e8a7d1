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

/// For `NewAreaUnlockView`: another quarter of the picture is open. Whatever the player
/// answers, its cover parts once; not when the level goes meanwhile.
struct NewAreaUnlockData {
    std::string mapId;
    int area = 0;
    engine::Ref<engine::Sprite> picture; ///< of the quarter; may be none
    engine::Action unlockMapArea; ///< the cover parts, while the player stays where they are
    engine::Callback<void(engine::Action seen)> moveCamera; ///< or it parts before their eyes
};

} // namespace vistoro
