#pragma once

#include "engine/anim/Tween.h"
#include "engine/scene/Component.h"

namespace engine {
class Button;
class Image;
class Look;
class RectTransform;
} // namespace engine

namespace GamePlay {

/// The spotlight of the lessons. It darkens the screen except for a round hole, which closes
/// in on a button or on a thing in the picture and stays there wherever that moves. From one
/// target it goes straight to the next. What lies below `_highLight` in the template (a hand,
/// an arrow, a bubble) rides along.
///
/// The hole is the only thing that reacts, once it has arrived: one tap on it ends the lesson.
class TipShaderController : public engine::Component {
public:
    static void Describe(engine::Type<TipShaderController>& type);

    /// `arrived` runs when the hole lies on its target.
    void ShowNoviceGuidanceHighLight(
        engine::Ref<engine::Object> tip, engine::Action tapped, engine::Action arrived = {});
    void CloseTip();

    void OnCreate() override;
    void OnLateUpdate() override;

private:
    void UpdateTipShow();
    void OnTap();

    engine::Ref<engine::Image> _img; // the dark
    engine::Ref<engine::RectTransform> _highLight; // lies over the target; the hole is as wide
    engine::Ref<engine::Button> _noviceGuidanceHighLight; // takes the tap
    int _shrinkNum = 10; // room around the highlight, canvas units
    float closingInSeconds = 0.6f;

    engine::Ref<engine::Look> hole;
    engine::Ref<engine::Object> target;
    engine::Action onTap;
    engine::Tween closingIn;
    engine::Vector3 begin, light; // the hole on its way, and its radius
    float arrival = 0; // 0: where it began, 1: on its target
};

} // namespace GamePlay
