#include "engine/scene/SceneLoop.h"

#include "engine/app/App.h"
#include "engine/scene/SceneState.h"

#include <algorithm>

namespace engine {

std::vector<CallbackList::Entry>::iterator CallbackList::PlaceOf(const Component& component)
{
    return std::ranges::lower_bound(entries, component.CreationNumber(), {}, &Entry::number);
}

void CallbackList::Insert(Component* component)
{
    const auto place = PlaceOf(*component);
    if (place != entries.end() && place->number == component->CreationNumber()) {
        place->component = component; // it has left in this frame
    } else {
        entries.insert(place, { component->CreationNumber(), component });
    }
}

void CallbackList::Add(Component* component)
{
    if (isRunning) {
        newcomers.push_back(component);
    } else {
        Insert(component);
    }
}

void CallbackList::Remove(Component* component)
{
    std::erase(newcomers, component);
    const auto place = PlaceOf(*component);
    if (place != entries.end() && place->component == component) {
        place->component = nullptr; // many may leave at once, so the gaps close together
        hasGaps = true;
    }
}

void CallbackList::Run(void (Component::*callback)())
{
    isRunning = true;
    for (std::size_t i = 0; i < entries.size(); ++i) {
        Component* component = entries[i].component;
        if (component != nullptr && component->Exists()) {
            App::Guard([&] { (component->*callback)(); });
        }
    }
    isRunning = false;
    if (hasGaps) {
        std::erase_if(entries, [](const Entry& entry) { return entry.component == nullptr; });
        hasGaps = false;
    }
    for (Component* newcomer : std::exchange(newcomers, {})) {
        Insert(newcomer);
    }
}

void SceneLoop::RunStarts()
{
    SceneState& state = PerRun<SceneState>();
    // A first-frame callback may create more that wants one before this frame goes on.
    while (!state.waitingForStart.empty()) {
        for (const Ref<Component>& component : std::exchange(state.waitingForStart, {})) {
            if (component && component->isRunning && !component->isStarted) {
                component->isStarted = true;
                App::Guard([&] { component->OnStart(); });
            }
        }
    }
}

void SceneLoop::RunUpdates()
{
    RunStarts();
    PerRun<SceneState>().updates.Run(&Component::OnUpdate);
}

void SceneLoop::RunLateUpdates()
{
    RunStarts();
    PerRun<SceneState>().lateUpdates.Run(&Component::OnLateUpdate);
}

void SceneLoop::Refresh(Object& object)
{
    // Callbacks may change the tree, so what is to be done is listed first.
    std::vector<Ref<Component>> affected;
    object.VisitBelow(true, [&](Object& below) {
        for (const auto& component : below.components) {
            if (component->Exists()) {
                affected.emplace_back(component.get());
            }
        }
        return false;
    });
    for (const Ref<Component>& component : affected) {
        if (component) {
            Refresh(*component);
        }
    }
}

void SceneLoop::Refresh(Component& component)
{
    const Ref<Component> guard(&component);
    if (component.GetObject().IsActiveInTree()) {
        if (!component.isCreated) {
            component.isCreated = true;
            App::Guard([&] { component.OnCreate(); });
        }
        if (guard && component.enabled && !component.isRunning && component.GetObject().IsActiveInTree()) {
            Enable(component);
        }
    } else {
        Routines::StopAll(component);
    }
    if (guard && component.isRunning && !(component.enabled && component.GetObject().IsActiveInTree())) {
        Disable(component);
    }
}

void SceneLoop::Enable(Component& component)
{
    SceneState& state = PerRun<SceneState>();
    component.isRunning = true;
    if (!component.isStarted) {
        state.waitingForStart.emplace_back(&component);
    }
    if (component.type->hasUpdate) {
        state.updates.Add(&component);
    }
    if (component.type->hasLateUpdate) {
        state.lateUpdates.Add(&component);
    }
    App::Guard([&] { component.OnEnable(); });
}

void SceneLoop::Disable(Component& component)
{
    SceneState& state = PerRun<SceneState>();
    component.isRunning = false;
    if (component.type->hasUpdate) {
        state.updates.Remove(&component);
    }
    if (component.type->hasLateUpdate) {
        state.lateUpdates.Remove(&component);
    }
    App::Guard([&] { component.OnDisable(); });
}

void SceneLoop::MarkDestroyed(Object& object, bool stillReadable)
{
    for (const auto& component : object.components) {
        component->MarkGone(stillReadable);
    }
    object.transform->MarkGone(stillReadable);
    object.MarkGone(stillReadable);
    for (const auto& child : object.children) {
        MarkDestroyed(*child, stillReadable);
    }
}

void SceneLoop::Finish(Component& component)
{
    Routines::StopAll(component);
    if (component.isRunning) {
        Disable(component);
    }
    if (std::exchange(component.isCreated, false)) {
        App::Guard([&] { component.OnDestroy(); });
    }
}

void SceneLoop::Finish(Object& object)
{
    for (std::size_t i = 0; i < object.components.size(); ++i) {
        Finish(*object.components[i]);
    }
    for (std::size_t i = 0; i < object.children.size(); ++i) {
        Finish(*object.children[i]);
    }
}

std::unique_ptr<Object> SceneLoop::TakeOut(Object& object)
{
    auto& siblings = object.parent != nullptr ? object.parent->children : object.scene->roots;
    const auto place =
        std::find_if(siblings.begin(), siblings.end(), [&](const auto& sibling) { return sibling.get() == &object; });
    std::unique_ptr<Object> taken = std::move(*place);
    siblings.erase(place);
    object.parent = nullptr;
    object.scene = nullptr;
    ++PerRun<SceneState>().treeVersion;
    return taken;
}

// The dead keep their memory until the frame ends, since their own code may be
// running further up the stack.

void SceneLoop::Bury(const std::vector<Object*>& doomed)
{
    std::vector<Object*> finished;
    for (Object* object : doomed) {
        if (object->parent == nullptr || object->parent->Exists()) { // else it ends with its parent
            Finish(*object);
            finished.push_back(object);
        }
    }
    // All siblings leave in one pass: there may be thousands.
    std::vector<Object*> sorted = finished;
    std::ranges::sort(sorted);
    SceneState& state = PerRun<SceneState>();
    for (Object* object : finished) {
        if (object->parent == nullptr && object->scene == nullptr) {
            continue; // has left already
        }
        auto& siblings = object->parent != nullptr ? object->parent->children : object->scene->roots;
        for (std::unique_ptr<Object>& sibling : siblings) {
            if (std::ranges::binary_search(sorted, sibling.get())) {
                sibling->parent = nullptr;
                sibling->scene = nullptr;
                state.deadObjects.push_back(std::move(sibling));
            }
        }
        std::erase(siblings, nullptr);
        ++state.treeVersion;
    }
}

void SceneLoop::Bury(Component& component)
{
    Finish(component);
    auto& components = component.object->components;
    const auto place = std::find_if(
        components.begin(), components.end(), [&](const auto& other) { return other.get() == &component; });
    PerRun<SceneState>().deadComponents.push_back(std::move(*place));
    components.erase(place);
}

void SceneLoop::RemoveDestroyed()
{
    BuryDestroyed();
    RunStarts(); // what the last callbacks have made is drawn in this frame
}

void SceneLoop::BuryDestroyed()
{
    SceneState& state = PerRun<SceneState>();
    while (!state.doomedObjects.empty() || !state.doomedComponents.empty()) {
        Bury(std::exchange(state.doomedObjects, {}));
        for (Component* component : std::exchange(state.doomedComponents, {})) {
            if (component->object->Exists()) { // else it ends with its object
                Bury(*component);
            }
        }
    }
    state.leaving.clear();
    // Destructors may let go of more, so the lists are emptied before they run.
    const auto components = std::exchange(state.deadComponents, {});
    const auto objects = std::exchange(state.deadObjects, {});
}

void SceneLoop::DestroyEverything()
{
    for (const Ref<Object>& root : Scenes::AllRoots()) {
        Destroy(root);
    }
    BuryDestroyed();
}

void Destroy(const Ref<Object>& object)
{
    if (Object* target = object.Get()) {
        SceneLoop::MarkDestroyed(*target, true);
        PerRun<SceneState>().doomedObjects.push_back(target);
        target->TellParent();
    }
}

void Destroy(const Ref<Component>& component)
{
    if (Component* target = component.Get()) {
        target->MarkGone();
        PerRun<SceneState>().doomedComponents.push_back(target);
    }
}

void DestroyNow(const Ref<Object>& object)
{
    if (Object* target = object.Get()) {
        SceneLoop::MarkDestroyed(*target, true);
        target->TellParent();
        SceneLoop::Finish(*target);
        SceneLoop::MarkDestroyed(*target, false);
        PerRun<SceneState>().deadObjects.push_back(SceneLoop::TakeOut(*target));
    }
}

void DestroyNow(const Ref<Component>& component)
{
    if (Component* target = component.Get()) {
        target->MarkGone();
        SceneLoop::Bury(*target);
        target->MarkGone(false);
    }
}

} // namespace engine
