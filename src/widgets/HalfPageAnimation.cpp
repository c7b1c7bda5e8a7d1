#include "widgets/HalfPageAnimation.h"

#include "core/CoreEvents.h"
#include "core/EventMgr.h"
#include "core/ViewBase.h"
#include "core/ViewVeil.h"
#include "engine/types/Type.h"
#include "engine/ui/RectTransform.h"
#include "widgets/AdapterSafeArea.h"

namespace vistoro {

using engine::RectTransform;
using engine::Vector2;

namespace {

constexpr float SlideTime = 0.35f; // seconds
constexpr float StaysAbove = 0.8f; // of the way up; released below that, the sheet closes

} // namespace

void HalfPageAnimation::Describe(engine::Type<HalfPageAnimation>& type)
{
    type.Base<Component>();
    type.Field("moveAnimationRect", &HalfPageAnimation::moveAnimationRect);
    type.Field("moveAnimationEndRect", &HalfPageAnimation::moveAnimationEndRect);
    type.Field("bgImage", &HalfPageAnimation::bgImage);
}

void HalfPageAnimation::Init(const engine::Ref<ViewBase>& view)
{
    viewBase = view;
    restPlace = moveAnimationRect->AnchoredPosition();
    EventMgr::Instance().AddListener<UpdateBannerHeightEvent>({ this, &HalfPageAnimation::OnBannerChanged });
}

/// The first banner of a run may come while the sheet is open.
void HalfPageAnimation::OnBannerChanged(const UpdateBannerHeightEvent&)
{
    if (isOpen && !grip) {
        const Vector2 before = openPlace;
        Rise();
        if (!(openPlace == before)) { // it has moved: a tap on its way was meant for another button
            viewBase->SwallowFirstTaps(ViewBase::WhileTapping);
        }
    }
}

Vector2 HalfPageAnimation::ClosedPlace() const
{
    return moveAnimationRect->AnchoredPositionAt(moveAnimationEndRect->Position());
}

void HalfPageAnimation::ShowAnimation()
{
    // A kept view may have been closed with its sheet open.
    moveAnimationRect->SetAnchoredPosition(ClosedPlace());
    Rise();
}

void HalfPageAnimation::Rise()
{
    isOpen = true;
    openPlace = restPlace + Vector2 { 0, AdapterBannerSafeArea::BannerUnits() }; // the banner comes and goes
    Slide(openPlace, 1).SetEase(engine::Ease::Linear).OnComplete({ this, [this] { isSliding = false; } });
}

void HalfPageAnimation::CloseAnimation()
{
    if (!std::exchange(isOpen, false)) {
        return; // who presses Back again and again would keep it from leaving
    }
    Slide(ClosedPlace(), 0).OnComplete({ this, [this] {
                                            isSliding = false;
                                            viewBase->CloseSelf();
                                        } });
}

engine::Tween HalfPageAnimation::Slide(Vector2 place, float dark)
{
    engine::KillTweens(moveAnimationRect); // it may still be sliding out
    isSliding = true;
    viewBase->SetViewClickable(isOpen && viewBase->IsActived()); // the banner, or a finger, may move a closed one
    bgImage->Dim(dark, SlideTime);
    return engine::MoveAnchored(moveAnimationRect, place, SlideTime);
}

void HalfPageAnimation::OnDrag(const engine::PointerEvent& event)
{
    if (isSliding) {
        grip.reset();
        return;
    }
    const auto parent = RectTransform::Of(moveAnimationRect->GetObject().Parent());
    const float finger = parent->ScreenToLocal(event.position).y;
    if (!grip) {
        grip = { event.pointer, moveAnimationRect->AnchoredPosition().y - finger };
    } else if (grip->pointer == event.pointer) {
        MoveTo(finger + grip->distance);
    }
}

void HalfPageAnimation::MoveTo(float height)
{
    const float closed = ClosedPlace().y;
    if (height > openPlace.y || height < closed) {
        return;
    }
    const Vector2 place = moveAnimationRect->AnchoredPosition();
    bgImage->Dim((place.y - closed) / (openPlace.y - closed));
    moveAnimationRect->SetAnchoredPosition({ place.x, height });
}

void HalfPageAnimation::OnEndDrag(const engine::PointerEvent& event)
{
    if (!grip || grip->pointer != event.pointer) {
        return;
    }
    grip.reset();
    const float closed = ClosedPlace().y;
    const bool stays = moveAnimationRect->AnchoredPosition().y - closed > StaysAbove * (openPlace.y - closed);
    stays ? Rise() : CloseAnimation();
}

} // namespace vistoro
