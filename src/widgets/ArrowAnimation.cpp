#include "widgets/ArrowAnimation.h"

#include "engine/anim/Tween.h"
#include "engine/types/Type.h"
#include "engine/ui/RectTransform.h"

namespace vistoro {

namespace {

constexpr float BobHeight = 20; // canvas units
constexpr float BobTime = 0.5f; // seconds, one way

} // namespace

void ArrowAnimation::Describe(engine::Type<ArrowAnimation>& type)
{
    type.Base<Component>();
}

void ArrowAnimation::OnEnable()
{
    const float height = engine::RectTransform::Of(&GetObject())->AnchoredPosition().y;
    engine::MoveAnchoredY(GetTransform(), height + BobHeight, BobTime)
        .SetEase(engine::Ease::Linear)
        .SetLoops(-1, engine::Loop::BackAndForth);
}

void ArrowAnimation::OnDisable()
{
    engine::KillTweens(GetTransform()); // it stays where it is, and bobs from there the next time
}

} // namespace vistoro
