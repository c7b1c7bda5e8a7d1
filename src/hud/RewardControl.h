#pragma once

#include "engine/scene/Component.h"

namespace vistoro {

struct EventLevelCollectMagnifiers;

/// Magnifiers that the player gets during a level: one of them shows itself in the middle
/// of the screen and flies to its button.
class RewardControl : public engine::Component {
public:
    static void Describe(engine::Type<RewardControl>& type);

    void PlayRewardAni();

    void OnCreate() override;

private:
    void OnCollect(const EventLevelCollectMagnifiers& event); ///< the button counts them when they land
    void Fly();
    void ReSetReward(); ///< out of sight, until the next one

    engine::Ref<engine::Object> startPoint; // the picture that flies
    engine::Ref<engine::Object> controlPoint; // bends its way
    float scaleAnimTime = 0.25f, flyTime = 0.6f; // seconds
};

} // namespace vistoro
