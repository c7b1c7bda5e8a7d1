#include "engine/scene/SceneLoop.h"

#include "engine/app/App.h"
#include "engine/scene/SceneState.h"

#include <algorithm>

namespace engine {

void CallbackList::Insert(Component* component)
{
    const auto place = std::upper_bound(entries.begin(), entries.end(), component,
        [](const Component* a, const Component* b) { return a->CreationNumber() < b->CreationNumber(); });
    entries.insert(place, component);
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
    const auto place = std::find(entries.begin(), entries.end(), component);
    if (place == entries.end()) {
        return;
    }
    if (isRunning) {
        *place = nullptr;
        hasGaps = true;
    } else {
        entries.erase(place);
    }
}

void CallbackList::Run(void (Component::*callback)())
{
    isRunning = true;
    for (std::size_t i = 0; i < entries.size(); ++i) {
        Component* component = entries[i];
        if (component != nullptr && component->Exists()) {
            App::Guard([&] { (component->*callback)(); });
        }
    }
    isRunning = false;
    if (hasGaps) {
        std::erase(entries, nullptr);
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

void SceneLoop::Bury(Object& object)
{
    Finish(object);
    PerRun<SceneState>().deadObjects.push_back(TakeOut(object));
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
        for (Object* object : std::exchange(state.doomedObjects, {})) {
            Bury(*object);
        }
        for (Component* component : std::exchange(state.doomedComponents, {})) {
            Bury(*component);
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

namespace {

/// A doomed thing inside a doomed object goes with it and must not be listed twice.
template <class T> void Forget(std::vector<T*>& doomed, const auto& isInside)
{
    std::erase_if(doomed, isInside);
}

} // namespace

void Destroy(const Ref<Object>& object)
{
    if (Object* target = object.Get()) {
        SceneState& state = PerRun<SceneState>();
        Forget(state.doomedObjects, [&](const Object* other) { return other->IsBelow(*target); });
        Forget(state.doomedComponents, [&](const Component* other) { return other->GetObject().IsBelow(*target); });
        SceneLoop::MarkDestroyed(*target, true);
        state.doomedObjects.push_back(target);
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
        SceneState& state = PerRun<SceneState>();
        Forget(state.doomedObjects, [&](const Object* other) { return other->IsBelow(*target); });
        Forget(state.doomedComponents, [&](const Component* other) { return other->GetObject().IsBelow(*target); });
        SceneLoop::MarkDestroyed(*target, true);
        target->TellParent();
        SceneLoop::Finish(*target);
        SceneLoop::MarkDestroyed(*target, false);
        state.deadObjects.push_back(SceneLoop::TakeOut(*target));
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
