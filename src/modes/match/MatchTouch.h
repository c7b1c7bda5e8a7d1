#pragma once

#include "core/GameEvent.h"
#include "engine/anim/Tween.h"
#include "engine/scene/Component.h"
#include "engine/ui/PointerEvents.h"

namespace engine {
class ScrollView;
}

namespace vistoro {

/// The pager has settled on this page, counted from 0.
struct OnMatchPageChangeEvent : GameEvent {
    explicit OnMatchPageChangeEvent(int page) : page(page) { }
    int page;
};

/// Makes pages of a scroll view on the same object: a swift swipe or a turn of the wheel turns one
/// page, a slow drag ends at the nearest one.
class MatchTouch : public engine::Component, public engine::DragHandler, public engine::WheelHandler {
public:
    static void Describe(engine::Type<MatchTouch>& type);

    void ShowPage(int page);
    bool IsTurning() const { return tweener.IsPlaying(); } ///< by itself

    void OnBeginDrag(const engine::PointerEvent& event) override;
    void OnDrag(const engine::PointerEvent& event) override;
    void OnEndDrag(const engine::PointerEvent& event) override;
    void OnWheel(const engine::PointerEvent& event, float lines) override;

private:
    int PageAfterDrag() const;

    engine::Ref<engine::ScrollView> scrollRect;
    int count = 2;
    float minV = 150; // pixels per second that turn a page

    engine::Tween tweener;
    float startPos = 0; // of the drag, 0 to 1
    float V = 0; // pixels per second, when the finger last moved
    double movedAt = 0; // unscaled time
    int page = 0;
};

} // namespace vistoro
