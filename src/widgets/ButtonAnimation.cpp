#include "widgets/ButtonAnimation.h"

#include "core/MusicManager.h"
#include "engine/anim/Animator.h"
#include "engine/types/Type.h"
#include "engine/ui/Button.h"

namespace TalvoFramework {

using vistoro::MusicManager;

void ButtonAnimation::Describe(engine::Type<ButtonAnimation>& type)
{
    type.Base<Component>();
    type.Field("ESoundType", &ButtonAnimation::ESoundType);
    type.Field("PlayeSound", &ButtonAnimation::PlayeSound);
    type.Field("MyButton", &ButtonAnimation::MyButton);
    type.Field("animationTransform", &ButtonAnimation::animationTransform);
    type.Field("PressToScale", &ButtonAnimation::PressToScale);
    type.Field("ifPlayAnimation", &ButtonAnimation::ifPlayAnimation);
}

void ButtonAnimation::OnCreate()
{
    if (!animationTransform) {
        animationTransform = &GetObject();
    }
    scaleOriginal = animationTransform->GetTransform().LocalScale();
    if (const auto animator = GetComponent<engine::Animator>()) {
        animator->SetEnabled(false); // it would hold the scale
    }
    if (!MyButton) {
        MyButton = GetComponent<engine::Button>();
    }
}

void ButtonAnimation::OnPointerDown(const engine::PointerEvent&)
{
    if (!ifPlayAnimation || !MyButton || !MyButton->IsInteractable()) {
        return;
    }
    if (const auto music = PlayeSound ? MusicManager::Instance() : nullptr) {
        music->PlayEffectMusic(
            ESoundType == vistoro::ESoundType::None ? vistoro::ESoundType::ButtonClick : ESoundType);
    }
    Scale(PressToScale, ScaleDurationPress, engine::Ease::InOutCubic);
}

void ButtonAnimation::OnPointerUp(const engine::PointerEvent&)
{
    if (ifPlayAnimation && MyButton) {
        Scale(1, ScaleDurationUnPress, engine::DefaultEase);
    }
}

void ButtonAnimation::Scale(float factor, float duration, engine::Ease ease)
{
    if (PressToScale == 1) {
        return;
    }
    scaling.Kill(); // quick fingers press again before it has come back
    scaling = engine::ScaleTo(animationTransform, scaleOriginal * factor, duration).SetEase(ease);
}

} // namespace TalvoFramework
