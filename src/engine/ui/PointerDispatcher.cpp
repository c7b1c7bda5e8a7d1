#include "engine/ui/PointerDispatcher.h"

#include "engine/app/App.h"
#include "engine/input/TextEntry.h"
#include "engine/input/TouchFeed.h"
#include "engine/render/Camera.h"
#include "engine/ui/DrawingOrder.h"
#include "engine/ui/PointerEvents.h"

#include <algorithm>
#include <optional>

namespace engine {

namespace {

/// A finger that went down on a view, and who hears of it until it lifts.
struct Press {
    int finger = 0;
    Ref<Object> target;
    Ref<Object> forUp, forMove, forClick, forDrag;
    bool isDragging = false;
};

struct DispatcherState {
    std::vector<Press> presses;
    Ref<Object> tapped; // by the latest finger whose tap was not a second one
};

template <class Handler> bool Handles(const Component& component)
{
    return component.IsRunning() && dynamic_cast<const Handler*>(&component) != nullptr;
}

bool WantsDrag(const Component& component)
{
    const auto* handler = dynamic_cast<const DragHandler*>(&component);
    return handler != nullptr && component.IsRunning() && handler->WantsDrag();
}

/// The nearest object with such a component, from this one upwards.
template <class Test> Ref<Object> Nearest(const Ref<Object>& from, const Test& test)
{
    for (Ref<Object> object = from; object; object = object->Parent()) {
        if (std::ranges::any_of(object->Components(), [&](const auto& component) { return test(*component); })) {
            return object;
        }
    }
    return {};
}

/// Calls the operation on all components of the object that have it. What they do may
/// destroy each other.
template <class Handler, class Test, class... Arguments>
void Tell(const Ref<Object>& object, const Test& test, void (Handler::*operation)(const PointerEvent&, Arguments...),
    const PointerEvent& event, Arguments... arguments)
{
    if (!object) {
        return;
    }
    std::vector<Ref<Component>> listeners;
    for (const auto& component : object->Components()) {
        if (component->Exists() && test(*component)) {
            listeners.emplace_back(component.get());
        }
    }
    for (const Ref<Component>& listener : listeners) {
        if (auto* handler = dynamic_cast<Handler*>(listener.Get())) {
            App::Guard([&] { (handler->*operation)(event, arguments...); });
        }
    }
}

/// For what must arrive in every case, even where a component has been disabled since.
bool Always(const Component&)
{
    return true;
}

PointerEvent EventOf(const Touch& touch, const Press& press)
{
    return { touch.finger, touch.position, touch.movement, touch.pressPosition, Camera::Interface(), press.target };
}

void LeaveTextField(const Ref<Object>& touched)
{
    const Ref<Component> receiver = TextEntry::Receiver();
    if (receiver && !(touched && touched->IsBelow(receiver->GetObject()))) {
        TextEntry::End();
    }
}

/// A second tap presses the same thing again, or corrects a first one that has pressed nothing.
bool IsMeant(const Touch& touch, const Ref<Object>& forClick, const Ref<Object>& tapped)
{
    return forClick.Identity() == tapped.Identity() || (!tapped && !touch.isOutdated);
}

void Begin(DispatcherState& state, const Touch& touch)
{
    // Nobody aims at what passes by: the finger means the list that carries it.
    const Ref<Object> passing = Nearest(touch.graphic, [&](const Component& component) {
        const auto* handler = dynamic_cast<const DragHandler*>(&component);
        return handler != nullptr && component.IsRunning() && handler->CarriesPast(*touch.graphic);
    });
    const Ref<Object> forClick = passing ? passing : Nearest(touch.graphic, Handles<PointerClickHandler>);
    if (!touch.isFromWheel) {
        LeaveTextField(touch.graphic);
        if (!touch.isSecondTap) {
            state.tapped = forClick;
        }
    }
    if (!touch.graphic) {
        return;
    }
    Press press;
    press.finger = touch.finger;
    press.target = passing ? passing : touch.graphic;
    press.forMove = Nearest(press.target, Handles<PointerMoveHandler>);
    Ref<Object> forDown;
    if (touch.isFromWheel || touch.isLate || passing || !IsMeant(touch, forClick, state.tapped)) {
        // It must press no button, so it only reaches what follows fingers.
        forDown = press.forUp = press.forMove;
    } else {
        forDown = Nearest(press.target, Handles<PointerDownHandler>);
        press.forUp = Nearest(press.target, Handles<PointerUpHandler>);
        press.forClick = forClick;
    }
    if (!touch.isFromWheel) {
        press.forDrag = Nearest(press.target, WantsDrag);
    }
    state.presses.push_back(press);
    PointerEvent event = EventOf(touch, press);
    event.position = touch.pressPosition;
    event.movement = {};
    Tell(press.forDrag, WantsDrag, &DragHandler::OnPress, event);
    Tell(forDown, Handles<PointerDownHandler>, &PointerDownHandler::OnPointerDown, event);
}

/// Where the finger had gone far enough to drag, if it has.
std::optional<Vector2> DragStart(const Touch& touch)
{
    const Vector2 way = touch.position - touch.pressPosition;
    return touch.HasLeft() ? std::optional(touch.pressPosition + way * (Touch::Roll() / way.Length())) : std::nullopt;
}

void Follow(Press& press, const Touch& touch)
{
    const PointerEvent event = EventOf(touch, press);
    Tell(press.forMove, Handles<PointerMoveHandler>, &PointerMoveHandler::OnPointerMove, event);
    const std::optional<Vector2> start = DragStart(touch);
    if (!press.isDragging && !touch.isFromWheel && start && press.target
        && CanvasGroup::StateOf(*press.target).interactable) {
        press.forDrag = Nearest(press.target, WantsDrag);
        press.isDragging = static_cast<bool>(press.forDrag);
        if (press.isDragging && press.forUp != press.forDrag) {
            // A card that the list is dragged by is no longer held itself.
            Tell(std::exchange(press.forUp, {}), Always, &PointerUpHandler::OnPointerUp, event);
        }
        PointerEvent beginning = event;
        beginning.position = *start; // the rest of the way counts: a quick flick may have no other frame
        Tell(press.forDrag, WantsDrag, &DragHandler::OnBeginDrag, beginning);
    }
    if (press.isDragging) {
        Tell(press.forDrag, WantsDrag, &DragHandler::OnDrag, event);
    }
}

/// A click may change the whole screen, so other fingers that are down meanwhile no longer press what they lie on.
void End(const Press& press, const Touch& touch, std::vector<Press>& others)
{
    const PointerEvent event = EventOf(touch, press);
    Tell(press.forUp, Always, &PointerUpHandler::OnPointerUp, event);
    if (press.isDragging) {
        Tell(press.forDrag, Always, &DragHandler::OnEndDrag, event);
    } else if (press.forClick && press.forClick == Nearest(touch.graphic, Handles<PointerClickHandler>)) {
        for (Press& other : others) {
            other.forClick = {};
        }
        Tell(press.forClick, Handles<PointerClickHandler>, &PointerClickHandler::OnPointerClick, event);
    }
}

void TurnWheel()
{
    const TouchFeed::WheelTurn turn = TouchFeed::TakeTurn();
    if (turn.lines == 0) {
        return;
    }
    const DrawingOrder::Hit hit = DrawingOrder::Current().Find(turn.position);
    if (hit.graphic && !hit.reacts) {
        return;
    }
    const Ref<Object> target = hit.graphic ? Ref<Object>(&hit.graphic->GetObject()) : Ref<Object>();
    if (const Ref<Object> scrolled = Nearest(target, Handles<WheelHandler>)) {
        const PointerEvent event { 0, turn.position, {}, turn.position, Camera::Interface(), target };
        Tell(scrolled, Handles<WheelHandler>, &WheelHandler::OnWheel, event, turn.lines);
    } else {
        TouchFeed::Spread(turn);
    }
}

} // namespace

void PointerDispatcher::Run()
{
    DispatcherState& state = PerRun<DispatcherState>();
    std::vector<Press>& presses = state.presses;
    for (const Touch& touch : Touches::All()) {
        if (touch.isNew) {
            Begin(state, touch);
        }
    }
    for (const Touch& touch : Touches::All()) {
        const auto press = std::ranges::find(presses, touch.finger, &Press::finger);
        if (press == presses.end()) {
            continue;
        }
        if (touch.movement != Vector2()) {
            Follow(*press, touch);
        }
        if (touch.phase == TouchPhase::Ended) {
            const Press ended = *press;
            presses.erase(press);
            End(ended, touch, presses);
        }
    }
    TurnWheel();
}

} // namespace engine
