/*
 * Keeps a button on screen while the cheat switch is on and the console is closed, moves it with
 * the pointer and opens the console on a click. A press stores two starting points and each drag
 * event is measured from them, so `OnPress` has to come before `OnDrag`.
 */
#include "debug/DebugEntry.h"

#include "data/SROptions.h"
#include "engine/app/Log.h"
#include "engine/console/OptionsConsole.h"
#include "engine/types/Type.h"
#include "engine/ui/RectTransform.h"

namespace vistoro {

using engine::OptionsConsole;

void DebugEntry::Describe(engine::Type<DebugEntry>& type)
{
    type.Base<engine::Component>();
}

void DebugEntry::OnCreate()
{
    OptionsConsole::VisibilityChanged().Add({ this, &DebugEntry::OnConsole });
    // Sets the first state by hand, without waiting for the console to open or close.
    OnConsole(false);
}

void DebugEntry::OnConsole(bool isVisible)
{
    GetObject().SetActive(!isVisible && SROptions::IsOpenCheat());
}

engine::Vector2 DebugEntry::InParent(const engine::PointerEvent& event) const
{
    // The parent stands still while the button moves, so points taken at different moments of a
    // drag can be compared.
    return engine::RectTransform::Of(GetObject().Parent())->ScreenToLocal(event.position);
}

void DebugEntry::OnPress(const engine::PointerEvent& event)
{
    localMousePos = InParent(event);
    planeLocalPos = GetTransform().LocalPosition();
}

void DebugEntry::OnDrag(const engine::PointerEvent& event)
{
    const engine::Vector2 way = InParent(event) - localMousePos;
    // Counted from the press, not from the last event, so errors don't add up: a press at (10, 10)
    // dragged to (25, 4) puts the button (15, -6) away from where it stood.
    GetTransform().SetLocalPosition(planeLocalPos + engine::Vector3 { way.x, way.y, 0 });
}

void DebugEntry::OnPointerClick(const engine::PointerEvent&)
{
    engine::Log::Info("-------- Open Console --------");
    OptionsConsole::ShowOptions();
}

} // namespace vistoro
