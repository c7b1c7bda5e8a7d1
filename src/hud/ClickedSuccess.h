#pragma once

#include "widgets/FoundItemFlight.h"

namespace vistoro {

/// The flight of a find to its entry in the list. It comes from a pool and goes back there.
class ClickedSuccess : public FoundItemFlight {
public:
    static void Describe(engine::Type<ClickedSuccess>& type);

    /// The picture pops up where the thing was. `arrived` runs when it has landed, `despawn`
    /// when the burst there has faded.
    void ShowSuccessScale(const engine::Ref<engine::Sprite>& sprite, engine::Vector2 start, engine::Action arrived,
        engine::Action despawn);
    void ShowSuccessBezier(engine::Vector2 end); ///< off it flies

private:
    void OnArrived();

    engine::Action endAction, despawnAction;
};

} // namespace vistoro
