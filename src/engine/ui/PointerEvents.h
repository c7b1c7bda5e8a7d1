#pragma once

#include "engine/scene/Object.h"
#include "engine/types/Vector.h"

namespace engine {

class Camera;

/// What a finger (or the mouse) does to the interface.
struct PointerEvent {
    int pointer = 0; ///< finger id
    Vector2 position; ///< pixels of the game area, y up
    Vector2 movement; ///< since the last event
    Vector2 pressPosition;
    Ref<Camera> camera;
    Ref<Object> target; ///< the graphic under the finger when it went down
};

/// Components that want pointer events inherit the interfaces they need. An event
/// goes to the nearest object, from the touched graphic upwards, that handles its
/// kind. A press that has begun gets its "up" in every case: when the finger lifts, or
/// when it begins to drag something further out. The second tap of a double tap works
/// on what the first one did, or on nothing, unless the first has missed everything.
class PointerDownHandler {
public:
    virtual ~PointerDownHandler() = default;
    virtual void OnPointerDown(const PointerEvent& event) = 0;
};
class PointerUpHandler {
public:
    virtual ~PointerUpHandler() = default;
    virtual void OnPointerUp(const PointerEvent& event) = 0;
};
class PointerMoveHandler {
public:
    virtual ~PointerMoveHandler() = default;
    virtual void OnPointerMove(const PointerEvent& event) = 0;
};
/// Down and up on the same object, without a drag or the click of another finger in between.
class PointerClickHandler {
public:
    virtual ~PointerClickHandler() = default;
    virtual void OnPointerClick(const PointerEvent& event) = 0;
};
/// A drag begins when the finger has gone further than a thumb rolls; it cancels the click.
class DragHandler {
public:
    virtual ~DragHandler() = default;
    virtual bool WantsDrag() const { return true; } ///< false passes the drag on upwards
    virtual void OnPress(const PointerEvent&) { } ///< a finger went down that may drag this
    virtual void OnBeginDrag(const PointerEvent&) { } ///< its position: where the finger had gone far enough
    virtual void OnDrag(const PointerEvent& event) = 0;
    virtual void OnEndDrag(const PointerEvent&) { }
    virtual bool CarriesPast(const Object&) const { return false; } ///< so fast that nobody aims at it
};
class WheelHandler {
public:
    virtual ~WheelHandler() = default;
    virtual void OnWheel(const PointerEvent& event, float lines) = 0;
};

} // namespace engine
