#pragma once

#include "core/GameDefine.h"
#include "engine/anim/Tween.h"
#include "engine/scene/Component.h"
#include "engine/ui/PointerEvents.h"

namespace engine {
class Button;
}

namespace TalvoFramework {

/// A button's answer to the finger: it clicks and gives way.
class ButtonAnimation : public engine::Component,
                        public engine::PointerDownHandler,
                        public engine::PointerUpHandler,
                        public engine::PointerClickHandler {
public:
    static void Describe(engine::Type<ButtonAnimation>& type);

    bool ifPlayAnimation = true; ///< false: neither sound nor movement

    void OnCreate() override;
    void OnPointerDown(const engine::PointerEvent& event) override;
    void OnPointerUp(const engine::PointerEvent& event) override;
    void OnPointerClick(const engine::PointerEvent&) override { }

private:
    void Scale(float factor, float duration, engine::Ease ease);

    static constexpr float ScaleDurationPress = 0.15f, ScaleDurationUnPress = 0.25f; // seconds

    vistoro::ESoundType ESoundType = vistoro::ESoundType::None; // none: the ordinary click
    bool PlayeSound = true;
    float PressToScale = 0.85f; // 1: it only clicks, since the button itself gives way
    engine::Ref<engine::Button> MyButton; // the one on this object when not set
    engine::Ref<engine::Object> animationTransform; // what shrinks; this object when not set
    engine::Vector3 scaleOriginal;
    engine::Tween scaling;
};

} // namespace TalvoFramework
