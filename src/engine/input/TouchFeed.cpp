#include "engine/input/TouchFeed.h"

#include "engine/app/App.h"
#include "engine/app/Clock.h"
#include "engine/input/WheelFingers.h"
#include "engine/render/Screen.h"
#include "engine/ui/DrawingOrder.h"

#include <algorithm>
#include <optional>

namespace engine {

namespace {

using Source = TouchFeed::Source;

struct RawEvent {
    enum Kind { Down, Move, Up } kind = Down;
    Source source;
    Vector2 position;
};

/// What stands behind a touch.
struct Finger {
    Source source;
    Vector2 latest; // where it is by now; the touch follows once a frame
    bool hasEnded = false;
    bool isWaiting = false; // on a view that doesn't react
};

/// The latest one that was not itself a second tap.
struct FirstTap {
    Vector2 position;
    Ref<Graphic> graphic; // on which it lay
    float secondsLeft = 0; // for a second one, once its finger has lifted
};

struct FeedState {
    std::vector<RawEvent> events; // since the last frame, and those that wait
    std::vector<Finger> fingers; // in the order in which they went down
    std::vector<Touch> touches; // one for each finger
    bool isWithheld = false;
    std::optional<int> primary;
    Vector2 pointerPosition;
    bool isMouse = false; // that the player used last
    TouchFeed::WheelTurn turn;
    WheelFingers wheelFingers;
    FirstTap firstTap;
};

int FreeNumber(const FeedState& state, const Source& source)
{
    const auto isFree = [&](int number) {
        return std::ranges::find(state.touches, number, &Touch::finger) == state.touches.end();
    };
    int number = source.kind == Source::Script ? static_cast<int>(source.number) : 0;
    while (!isFree(number)) {
        ++number;
    }
    return number;
}

void Add(FeedState& state, const RawEvent& event)
{
    Touch touch;
    touch.finger = FreeNumber(state, event.source);
    touch.position = touch.pressPosition = event.position;
    touch.isNew = true;
    touch.isFromWheel = event.source.kind == Source::Wheel;
    if (state.fingers.empty() && !touch.isFromWheel) {
        state.primary = touch.finger;
    }
    state.fingers.push_back({ event.source, event.position, false });
    state.touches.push_back(touch);
}

bool HoldsWheelFingers(const FeedState& state)
{
    return std::ranges::any_of(state.touches, &Touch::isFromWheel);
}

/// Whether the player uses fingers, or is about to.
bool IsScreenTaken(const FeedState& state)
{
    return (!state.touches.empty() && !HoldsWheelFingers(state))
        || std::ranges::any_of(state.events,
            [](const RawEvent& event) { return event.kind == RawEvent::Down && event.source.kind != Source::Wheel; });
}

/// False when the event must wait for the next frame.
bool Take(FeedState& state, const RawEvent& event)
{
    const auto finger = std::ranges::find(state.fingers, event.source, &Finger::source);
    const bool isThere = finger != state.fingers.end();
    switch (event.kind) {
    case RawEvent::Down:
        if (isThere) {
            return !finger->hasEnded; // a second down without an up means nothing
        }
        if (event.source.kind != Source::Wheel && HoldsWheelFingers(state)) {
            return false;
        }
        Add(state, event);
        return true;
    case RawEvent::Move:
        if (isThere && !finger->hasEnded) { // a mouse goes on without its button
            finger->latest = event.position;
        }
        return true;
    case RawEvent::Up:
        if (isThere) {
            const Touch& touch = state.touches[finger - state.fingers.begin()];
            finger->hasEnded = finger->latest == touch.position;
            return finger->hasEnded;
        }
        return true;
    }
    return true;
}

/// Forgets the fingers that ended in the last frame.
void BeginFrame(FeedState& state)
{
    for (std::size_t i = state.fingers.size(); i-- > 0;) {
        if (state.fingers[i].hasEnded) {
            if (state.touches[i].finger == state.primary) {
                state.primary.reset();
            }
            state.fingers.erase(state.fingers.begin() + static_cast<std::ptrdiff_t>(i));
            state.touches.erase(state.touches.begin() + static_cast<std::ptrdiff_t>(i));
        }
    }
    for (Touch& touch : state.touches) {
        touch.isNew = false;
    }
}

void TakeEvents(FeedState& state)
{
    std::vector<RawEvent> waiting;
    for (const RawEvent& event : std::exchange(state.events, {})) {
        // Once an event of a finger waits, its later ones do too.
        if (std::ranges::find(waiting, event.source, &RawEvent::source) != waiting.end() || !Take(state, event)) {
            waiting.push_back(event);
        }
    }
    state.events = std::move(waiting);
}

void Follow(Touch& touch, const Finger& finger)
{
    const Vector2 before = touch.position;
    if (!touch.isNew) { // a finger begins where it went down
        touch.position = finger.latest;
    }
    touch.movement = touch.position - before;
    touch.phase = finger.hasEnded  ? TouchPhase::Ended
        : touch.isNew              ? TouchPhase::Began
        : touch.position != before ? TouchPhase::Moved
                                   : TouchPhase::Held;
}

void FindGraphic(Touch& touch, Vector2 place)
{
    const DrawingOrder::Hit hit = DrawingOrder::Current().Find(place);
    touch.isOverInterface = static_cast<bool>(hit.graphic);
    touch.graphic = hit.reacts ? Ref<Object>(&hit.graphic->GetObject()) : Ref<Object>();
}

/// Who comes while a view still opens or closes means what is there a moment later. Meanwhile the finger lies where it
/// went down: one that slides off a button drags no picture.
void WaitForView(Touch& touch, Finger& finger)
{
    const bool isDeaf = touch.isOverInterface && !touch.graphic;
    if (finger.isWaiting && !isDeaf) {
        touch.isNew = touch.isLate = true;
        touch.pressPosition = touch.position;
    }
    finger.isWaiting = isDeaf && (touch.isNew || finger.isWaiting);
}

bool IsSamePlace(Vector2 one, Vector2 other)
{
    constexpr float FingerSlip = 0.5f; // centimetres
    const float mostInSmallWindows = Screen::Size().x / 12; // where buttons are closer together
    return (one - other).Length() < std::min(FingerSlip * Screen::PixelsPerCentimetre(), mostInSmallWindows);
}

bool IsHeld(const FirstTap& first, const std::vector<Touch>& touches)
{
    return std::ranges::any_of(
        touches, [&](const Touch& touch) { return !touch.isSecondTap && touch.pressPosition == first.position; });
}

void CompareWithFirst(Touch& touch, FirstTap& first)
{
    constexpr float DoubleTapTime = 0.4f; // seconds
    const auto graphicAt = [](Vector2 place) { return DrawingOrder::Current().Find(place).graphic; };
    touch.isSecondTap = first.secondsLeft > 0 && IsSamePlace(touch.position, first.position);
    touch.isOutdated = touch.isSecondTap && graphicAt(first.position).Identity() != first.graphic.Identity();
    if (!touch.isSecondTap) {
        const bool isSwallowed = touch.isOverInterface && !touch.graphic; // it does nothing: the next one is the first
        first = { touch.position, graphicAt(touch.position), isSwallowed ? 0 : DoubleTapTime };
    }
}

} // namespace

void TouchFeed::Down(Source source, Vector2 position)
{
    FeedState& state = PerRun<FeedState>();
    state.events.push_back({ RawEvent::Down, source, position });
    if (source.kind == Source::Mouse || source.kind == Source::Screen) {
        state.isMouse = source.kind == Source::Mouse;
    }
}

void TouchFeed::Move(Source source, Vector2 position)
{
    PerRun<FeedState>().events.push_back({ RawEvent::Move, source, position });
}

void TouchFeed::Up(Source source)
{
    PerRun<FeedState>().events.push_back({ RawEvent::Up, source, {} });
}

void TouchFeed::Hover(Vector2 position)
{
    PerRun<FeedState>().pointerPosition = position;
}

void TouchFeed::Turn(Vector2 position, float lines)
{
    FeedState& state = PerRun<FeedState>();
    state.turn = { position, state.turn.lines + lines };
    state.isMouse = true;
}

TouchFeed::WheelTurn TouchFeed::TakeTurn()
{
    return std::exchange(PerRun<FeedState>().turn, {});
}

void TouchFeed::Spread(const WheelTurn& turn)
{
    PerRun<FeedState>().wheelFingers.Turn(turn.position, turn.lines);
}

void TouchFeed::Settle()
{
    FeedState& state = PerRun<FeedState>();
    state.isWithheld = false;
    state.wheelFingers.Advance(Clock::UnscaledStep(), IsScreenTaken(state));
    BeginFrame(state);
    if (!IsHeld(state.firstTap, state.touches)) { // counts from its end: some hands press long, and twice
        constexpr float LongFrame = 0.1f; // seconds; taps during a longer one have waited for its end
        state.firstTap.secondsLeft -= std::min(Clock::UnscaledStep(), LongFrame);
    }
    TakeEvents(state);
    for (std::size_t i = 0; i < state.touches.size(); ++i) {
        Touch& touch = state.touches[i];
        Finger& finger = state.fingers[i];
        Follow(touch, finger);
        FindGraphic(touch,
            touch.isFromWheel      ? state.wheelFingers.Center()
                : finger.isWaiting ? touch.pressPosition
                                   : touch.position);
        if (touch.isNew && !touch.isFromWheel) {
            CompareWithFirst(touch, state.firstTap);
        } else if (touch.HasLeft()) {
            state.firstTap.secondsLeft = 0;
        }
        WaitForView(touch, finger);
        if (touch.finger == state.primary) {
            state.pointerPosition = touch.position;
        }
    }
}

void TouchFeed::Withhold()
{
    PerRun<FeedState>().isWithheld = true;
}

namespace {

const Touch* Primary()
{
    const FeedState& state = PerRun<FeedState>();
    return state.primary ? Touches::Find(*state.primary) : nullptr;
}

Source FromScript(int finger)
{
    return { Source::Script, finger };
}

} // namespace

float Touch::Roll()
{
    constexpr float Centimetres = 0.15f;
    return Centimetres * Screen::PixelsPerCentimetre();
}

const std::vector<Touch>& Touches::All()
{
    static const std::vector<Touch> none;
    const FeedState& state = PerRun<FeedState>();
    return state.isWithheld ? none : state.touches;
}

const Touch* Touches::Find(int finger)
{
    const std::vector<Touch>& all = All();
    const auto found = std::ranges::find(all, finger, &Touch::finger);
    return found == all.end() ? nullptr : &*found;
}

bool Touches::IsOverInterface(int finger)
{
    const Touch* touch = Find(finger);
    return touch != nullptr && touch->isOverInterface;
}

Vector2 Touches::PointerPosition()
{
    return PerRun<FeedState>().pointerPosition;
}

bool Touches::IsPointerDown()
{
    return Primary() != nullptr && !PointerWasReleased();
}

bool Touches::PointerWentDown()
{
    const Touch* touch = Primary();
    return touch != nullptr && touch->isNew;
}

bool Touches::PointerWasReleased()
{
    const Touch* touch = Primary();
    return touch != nullptr && touch->phase == TouchPhase::Ended;
}

bool Touches::ComeFromMouse()
{
    return PerRun<FeedState>().isMouse;
}

void Touches::ReleaseAll()
{
    FeedState& state = PerRun<FeedState>();
    const std::vector<RawEvent> waiting = state.events;
    for (const Finger& finger : state.fingers) {
        TouchFeed::Up(finger.source);
    }
    for (const RawEvent& event : waiting) {
        if (event.kind == RawEvent::Down) {
            TouchFeed::Up(event.source);
        }
    }
}

void Touches::ScriptDown(Vector2 position, int finger)
{
    TouchFeed::Down(FromScript(finger), position);
}

void Touches::ScriptMove(Vector2 position, int finger)
{
    TouchFeed::Move(FromScript(finger), position);
}

void Touches::ScriptUp(int finger)
{
    TouchFeed::Up(FromScript(finger));
}

void Touches::ScriptTap(Vector2 position, int finger)
{
    ScriptDown(position, finger);
    ScriptUp(finger);
}

void Touches::ScriptWheel(Vector2 position, float lines)
{
    TouchFeed::Turn(position, lines);
}

} // namespace engine
