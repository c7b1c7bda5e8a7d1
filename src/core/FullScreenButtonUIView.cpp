#include "core/FullScreenButtonUIView.h"

#include "core/ViewAttribute.h"
#include "core/ViewMgr.h"
#include "engine/app/App.h"
#include "engine/types/Type.h"

namespace vistoro {

namespace {

/// They outlive the view: what is added while it closes waits for its next show.
struct ClickActions {
    std::vector<engine::Action> actions;
};

} // namespace

void FullScreenButtonUIView::Describe(engine::Type<FullScreenButtonUIView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/FullScreenButtonUIView"));
    type.Field("ClassName", &FullScreenButtonUIView::className);
    type.Field("ViewName", &FullScreenButtonUIView::viewName);
}

void FullScreenButtonUIView::SetFullScreenClickEvent(engine::Action action)
{
    engine::PerRun<ClickActions>().actions.push_back(std::move(action));
    ViewMgr::Instance()->ShowView<FullScreenButtonUIView>();
}

void FullScreenButtonUIView::OnPointerDown(const engine::PointerEvent&)
{
    // Emptied first, and each action on its own: one that fails must not leave the
    // player behind an invisible wall.
    for (const engine::Action& action : std::exchange(engine::PerRun<ClickActions>().actions, {})) {
        engine::App::Guard([&] { action(); });
    }
    if (engine::PerRun<ClickActions>().actions.empty()) { // else one of them waits for the next touch
        CloseSelf();
    }
}

} // namespace vistoro
