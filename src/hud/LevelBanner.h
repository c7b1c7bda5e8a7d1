#pragma once

#include "engine/scene/Component.h"
#include "engine/types/Callback.h"

namespace vistoro {

class LevelProgressItemBase;
class MoveEffect;

/// The banner at the bottom of a level's screen with the things to find. The player lowers
/// it to see more of the picture, and the widgets at the sides go with it.
class LevelBanner : public engine::Component {
public:
    static void Describe(engine::Type<LevelBanner>& type);

    void Up();
    void Down();
    void Toggle(); ///< of the button
    bool IsUp() const { return isUp; } ///< it has come to rest there

    /// Runs when the banner next has risen. Lowered on its way, it keeps the action for the next time.
    void OnceUp(engine::Action action) { onceUp = std::move(action); }

    void OnCreate() override;

private:
    static constexpr float SlideSeconds = 0.5f;

    void Show(bool rises);
    void OnRisen();

    engine::Ref<engine::Object> upMark, downMark; // what the button will do
    engine::Ref<MoveEffect> sideWidgets;
    engine::Ref<LevelProgressItemBase> badge; // stands in for the banner while it is down; may be none
    float travel = 221; // canvas units

    float upY = 0;
    bool isUp = true, isRising = true;
    engine::Action onceUp;
};

} // namespace vistoro
