#include "engine/ui/ScrollView.h"

#include "engine/anim/Tween.h"
#include "engine/app/App.h"
#include "engine/app/Clock.h"
#include "engine/types/Type.h"
#include "engine/ui/Layout.h"
#include "engine/ui/RectMask.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

constexpr float SpeedKept = 0.135f; // of the gliding speed, after a second
constexpr float SlowestGlide = 10; // units per second
constexpr float FastestAim = 250; // units per second: half a button in the time that an eye and a thumb need
constexpr float LongestGlide = 0.02f; // seconds at once
constexpr float SpringTime = 0.1f; // seconds, roughly, back to the edge
constexpr float Softness = 0.55f; // of an edge; the lower, the harder
constexpr float WheelStep = 120; // units for one notch
constexpr float Tolerance = 0.01f; // units that rounding may add to a size

/// How far content gives way when a finger pulls it this far beyond an edge: less
/// and less, and never by the whole window.
float GiveWay(float pull, float window)
{
    return std::copysign((1 - 1 / (std::abs(pull) * Softness / window + 1)) * window, pull);
}
float PullFor(float way, float window)
{
    const float part = std::min(std::abs(way) / window, 0.99f);
    return std::copysign((1 / (1 - part) - 1) * window / Softness, way);
}

/// A spring without swing: moves `value` towards 0 and never beyond.
void SpringBack(float& value, float& speed, float seconds)
{
    const float stiffness = 2 / SpringTime, x = stiffness * seconds;
    const float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
    const float step = (speed + stiffness * value) * seconds;
    speed = (speed - stiffness * step) * decay;
    const float next = (value + step) * decay;
    const bool isThere = std::abs(next) < 0.5f || next * value < 0;
    value = isThere ? 0 : next;
    speed = isThere ? 0 : speed;
}

} // namespace

/// Content and window along one axis.
struct ScrollView::Span {
    float window = 0; // size
    float hidden = 0; // what the window does not show; 0 when the content fits
    float start = 0; // the corner's place at position 0

    float Nearest(float corner) const { return std::clamp(corner, start - hidden, start); }
};

void ScrollView::Describe(Type<ScrollView>& type)
{
    type.Base<Component>();
    type.Field("content", &ScrollView::content);
    type.Field("horizontal", &ScrollView::horizontal);
    type.Field("vertical", &ScrollView::vertical);
    type.Field("movesByFinger", &ScrollView::movesByFinger);
    type.Field("softEdge", &ScrollView::softEdge);
}

void ScrollView::OnCreate()
{
    const Ref<Object> window = content ? content->GetObject().Parent() : Ref<Object>();
    if (window && !window->GetComponent<RectMask>()) {
        window->AddComponent<RectMask>();
    }
}

Vector2 ScrollView::Corner() const
{
    const Rect area = content->GetRect();
    return content->LocalPosition().XY() + area.Position() * content->LocalScale().XY();
}

void ScrollView::MoveCorner(Vector2 corner)
{
    const Vector2 step = corner - Corner();
    if (step != Vector2()) {
        content->SetAnchoredPosition(content->AnchoredPosition() + step);
        moved += step.Length();
    }
}

ScrollView::Span ScrollView::SpanOn(float Vector2::*axis) const
{
    const Ref<RectTransform> window = RectTransform::Of(content->GetObject().Parent());
    const Rect area = window ? window->GetRect() : Rect();
    const float low = area.Position().*axis, size = area.Size().*axis;
    const float contentSize = (content->Size() * content->LocalScale().XY()).*axis;
    if (contentSize <= size + Tolerance) {
        // Where the content hangs: at the left or top, or in the middle, as its pivot says.
        return { size, 0, low + (size - contentSize) * content->Pivot().*axis };
    }
    return { size, contentSize - size, low };
}

Vector2 ScrollView::Position() const
{
    Vector2 position { 0, 1 };
    if (!content) {
        return position;
    }
    Layout::Settle(&content->GetObject());
    const Vector2 corner = Corner();
    for (float Vector2::*axis : { &Vector2::x, &Vector2::y }) {
        const Span span = SpanOn(axis);
        if (span.hidden > 0) {
            position.*axis = (span.start - corner.*axis) / span.hidden;
        }
    }
    return position;
}

void ScrollView::SetPosition(Vector2 position)
{
    if (!content) {
        return;
    }
    if (!toldPosition) {
        toldPosition = Position(); // listeners hear of changes from here on
    }
    Layout::Settle(&content->GetObject());
    Vector2 corner = Corner();
    for (float Vector2::*axis : { &Vector2::x, &Vector2::y }) {
        const Span span = SpanOn(axis);
        if (span.hidden > 0) {
            corner.*axis = span.start - span.hidden * position.*axis;
        }
    }
    Stop();
    MoveCorner(corner);
    HoldHere(finger);
    TellIfMoved();
}

void ScrollView::TellIfMoved()
{
    const Vector2 position = Position();
    if (toldPosition && *toldPosition != position) {
        toldPosition = position;
        App::Guard([&] { onMoved(position); });
    }
    toldPosition = position;
}

/// An edge is as soft as there is content hidden behind it, so that nothing is veiled at either end.
void ScrollView::SoftenEdges()
{
    const Ref<RectMask> window = softEdge > 0 ? content->GetObject().Parent()->GetComponent<RectMask>() : nullptr;
    if (!window) {
        return;
    }
    const Vector2 corner = Corner();
    const Span across = SpanOn(&Vector2::x), along = SpanOn(&Vector2::y);
    const auto soft = [&](float hidden) { return std::clamp(hidden, 0.0f, softEdge); };
    const auto after = [](const Span& span, float place) { return place - span.start + span.hidden; };
    window->SetSoftEdges({ soft(across.start - corner.x), soft(along.start - corner.y), soft(after(across, corner.x)),
        soft(after(along, corner.y)) });
}

void ScrollView::HoldHere(Vector2 place)
{
    finger = fingerStart = place;
    cornerStart = lastCorner = Corner();
    for (float Vector2::*axis : { &Vector2::x, &Vector2::y }) {
        const Span span = SpanOn(axis);
        const float edge = span.Nearest(cornerStart.*axis);
        if (span.window > 0) {
            cornerStart.*axis = edge + PullFor(cornerStart.*axis - edge, span.window);
        }
    }
}

/// Not what only code moves, from page to page: fingers mean what is on the page that arrives.
bool ScrollView::CarriesPast(const Object& object) const
{
    return WantsDrag() && object.IsBelow(content->GetObject()) && pace > FastestAim;
}

void ScrollView::OnBeginDrag(const PointerEvent& event)
{
    if (!draggingFinger && WantsDrag()) {
        draggingFinger = event.pointer;
        Stop();
        HoldHere(RectTransform::Of(content->GetObject().Parent())->ScreenToLocal(event.position));
    }
}

void ScrollView::OnDrag(const PointerEvent& event)
{
    if (draggingFinger != event.pointer || !content) {
        return;
    }
    KillTweens(this); // code may be scrolling: the finger has the last word
    finger = RectTransform::Of(content->GetObject().Parent())->ScreenToLocal(event.position);
    Vector2 corner = Corner();
    for (float Vector2::*axis : { &Vector2::x, &Vector2::y }) {
        const Span span = SpanOn(axis);
        if (span.hidden > 0 && (axis == &Vector2::x ? horizontal : vertical)) {
            const float wanted = (cornerStart + finger - fingerStart).*axis;
            const float edge = span.Nearest(wanted);
            corner.*axis = edge + GiveWay(wanted - edge, span.window);
        }
    }
    MoveCorner(corner);
    TellIfMoved();
}

void ScrollView::OnEndDrag(const PointerEvent& event)
{
    if (draggingFinger == event.pointer) {
        draggingFinger.reset();
    }
}

void ScrollView::OnWheel(const PointerEvent&, float lines)
{
    if (!WantsDrag()) {
        return;
    }
    Vector2 corner = Corner();
    float Vector2::*axis = vertical ? &Vector2::y : &Vector2::x;
    // Turning away shows what is above, or to the left.
    corner.*axis = SpanOn(axis).Nearest(corner.*axis + (vertical ? -lines : lines) * WheelStep);
    Stop();
    MoveCorner(corner);
    TellIfMoved();
}

void ScrollView::Glide(float Vector2::*axis, float seconds)
{
    Vector2 corner = Corner();
    const float edge = SpanOn(axis).Nearest(corner.*axis);
    float beyond = corner.*axis - edge;
    if (std::abs(beyond) > Tolerance) {
        SpringBack(beyond, speed.*axis, seconds);
        corner.*axis = edge + beyond;
    } else {
        speed.*axis *= std::pow(SpeedKept, seconds);
        if (std::abs(speed.*axis) < SlowestGlide) {
            speed.*axis = 0;
            return;
        }
        corner.*axis += speed.*axis * seconds;
    }
    MoveCorner(corner);
}

void ScrollView::OnLateUpdate()
{
    const float seconds = Clock::UnscaledStep();
    if (!content) {
        return;
    }
    Layout::Settle(&content->GetObject());
    if (seconds > 0) {
        Move(seconds);
    }
    SoftenEdges();
}

void ScrollView::Move(float seconds)
{
    if (draggingFinger) {
        // A mean over some frames: the last movement before letting go is often a twitch.
        const Vector2 now = (Corner() - lastCorner) / seconds;
        speed += (now - speed) * std::min(1.0f, seconds * 10);
    } else {
        // Taken whole, a long frame would throw the content far beyond its end.
        for (float rest = seconds; rest > 0; rest -= LongestGlide) {
            const float part = std::min(rest, LongestGlide);
            if (horizontal) {
                Glide(&Vector2::x, part);
            }
            if (vertical) {
                Glide(&Vector2::y, part);
            }
        }
    }
    pace = std::exchange(moved, 0.0f) / seconds;
    lastCorner = Corner();
    TellIfMoved();
}

void ScrollView::OnDisable()
{
    draggingFinger.reset();
    Stop();
}

} // namespace engine
