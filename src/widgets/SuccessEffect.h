#pragma once

#include "widgets/FoundItemFlight.h"

namespace vistoro {

/// The flight of a find in the coin and challenge levels. Made anew for each find and
/// placed under the screen; it destroys itself.
class SuccessEffect : public FoundItemFlight {
public:
    static void Describe(engine::Type<SuccessEffect>& type);

    /// Both places are points of the interface's world. `isShowItemBanner`: it flies to the
    /// item banner, where no burst shows. The action runs on arrival.
    void ShowEffect(const engine::Ref<engine::Sprite>& sprite, engine::Vector2 startPos, engine::Vector2 endPos,
        bool isShowItemBanner, engine::Action completeAction = {});

private:
    void OnArrived();

    bool isShowItemBanner = false;
    engine::Action endAction;
};

} // namespace vistoro
