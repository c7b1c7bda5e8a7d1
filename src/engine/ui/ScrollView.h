#pragma once

#include "engine/types/Callback.h"
#include "engine/ui/PointerEvents.h"
#include "engine/ui/RectTransform.h"

#include <optional>

namespace engine {

/// Content that is larger than the window it is seen through. The window is the
/// content's parent and cuts off what lies outside; where more content follows, it fades out. A finger moves the
/// content; let go it glides on, and pulled beyond an edge it gives way and springs back.
///
/// Positions count the way readers expect: horizontal 0 is the left end and 1 the
/// right one, vertical 1 is the top and 0 the bottom. Beyond a soft edge they leave
/// that range. Content that fits is at its start, and setting a position moves nothing.
class ScrollView : public Component, public DragHandler, public WheelHandler {
public:
    static void Describe(Type<ScrollView>& type);

    const Ref<RectTransform>& Content() const { return content; }
    float SoftEdge() const { return softEdge; } ///< how wide content fades out where it goes on beyond the window

    Vector2 Position() const;
    void SetPosition(Vector2 position);
    float HorizontalPosition() const { return Position().x; }
    void SetHorizontalPosition(float position) { SetPosition({ position, Position().y }); }
    float VerticalPosition() const { return Position().y; }
    void SetVerticalPosition(float position) { SetPosition({ Position().x, position }); }

    /// Whether fingers and the wheel move the content. Otherwise a view further out gets the drag.
    void SetMovesByFinger(bool value) { movesByFinger = value; }

    /// Ends the gliding.
    void Stop() { speed = {}; }

    /// The position, after every change by finger or by code.
    Event<Vector2> onMoved;

    bool WantsDrag() const override { return movesByFinger && content; }
    bool CarriesPast(const Object& object) const override;
    void OnPress(const PointerEvent&) override { Stop(); }
    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;
    void OnWheel(const PointerEvent& event, float lines) override;
    void OnCreate() override;
    void OnLateUpdate() override;
    void OnDisable() override;

private:
    struct Span;
    Span SpanOn(float Vector2::*axis) const;
    Vector2 Corner() const; ///< the content's lower left one, in the window's space
    void MoveCorner(Vector2 corner);
    void HoldHere(Vector2 finger); ///< a drag counts from this point on
    void Move(float seconds); ///< by itself, or measured while a finger does it
    void Glide(float Vector2::*axis, float seconds);
    void TellIfMoved();
    void SoftenEdges();

    Ref<RectTransform> content;
    bool horizontal = false, vertical = true;
    bool movesByFinger = true;
    float softEdge = 0;

    std::optional<int> draggingFinger;
    Vector2 finger, fingerStart, cornerStart; // in the window's space
    Vector2 speed; // of a glide, units per second
    float pace = 0; // of the content in the last frame, whoever has moved it
    float moved = 0; // units, since then
    Vector2 lastCorner;
    std::optional<Vector2> toldPosition;
};

} // namespace engine
