#pragma once

#include "widgets/FoundItemFlight.h"

namespace engine {
class RectTransform;
}

namespace vistoro {

/// The flight of a find to its entry in the list. It comes from a pool and goes back there.
class ClickedSuccess : public FoundItemFlight {
public:
    static void Describe(engine::Type<ClickedSuccess>& type);

    /// The picture pops up where the thing was. `arrived` runs when it has landed, `despawn`
    /// when the burst there has faded.
    void ShowSuccessScale(const engine::Ref<engine::Sprite>& sprite, engine::Vector2 start, engine::Action arrived,
        engine::Action despawn);
    /// Off it flies. It lands there also when the bar scrolls on to the next find meanwhile, or its entries move up.
    void ShowSuccessBezier(const engine::Ref<engine::RectTransform>& end);

private:
    void OnLateUpdate() override { TurnToGoal(); } ///< the goal may have moved after the picture
    void TurnToGoal();
    void OnArrived();

    engine::Action endAction, despawnAction;
    engine::Ref<engine::RectTransform> goal;
    engine::Vector3 goalAtStart, onCurve; ///< where it would be had the goal stayed
    float way = 0; ///< from the start to there
};

} // namespace vistoro
