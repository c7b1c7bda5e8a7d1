#include "engine/scene/Scenes.h"

#include "engine/app/App.h"
#include "engine/app/Log.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Bundle.h"
#include "engine/scene/SceneData.h"
#include "engine/scene/SceneState.h"

#include <algorithm>

namespace engine {

SceneState::SceneState()
{
    keptAlive = std::make_unique<Scene>();
    keptAlive->name = "KeptAlive";
    active = scenes.emplace_back(std::make_unique<Scene>()).get();
}

SceneState::~SceneState() = default;

std::vector<Ref<Object>> Scene::Roots() const
{
    std::vector<Ref<Object>> found;
    for (const auto& root : roots) {
        if (root->Exists()) {
            found.emplace_back(root.get());
        }
    }
    return found;
}

Ref<Object> Scene::Find(std::string_view path) const
{
    const std::string_view first = path.substr(0, path.find('/'));
    for (const Ref<Object>& root : Roots()) {
        if (root->Name() == first) {
            if (first.size() == path.size()) {
                return root;
            }
            if (Ref<Object> found = root->Find(path.substr(first.size() + 1))) {
                return found;
            }
        }
    }
    return {};
}

Ref<Scene> Scenes::Open(const Ref<SceneData>& data, std::string name, SceneMode mode)
{
    SceneState& state = PerRun<SceneState>();
    if (!data) {
        return {}; // the load has told why
    }
    const std::vector<Ref<Scene>> before = Loaded();
    const Ref<Scene> opened(state.scenes.emplace_back(std::make_unique<Scene>()).get());
    opened->name = std::move(name);
    if (mode == SceneMode::Single) {
        for (const Ref<Scene>& old : before) {
            Close(old);
        }
    }
    data->Build(opened);
    return opened;
}

/// The scene is no longer loaded from here on; its objects end with the frame.
void Scenes::Close(const Ref<Scene>& scene)
{
    SceneState& state = PerRun<SceneState>();
    const auto place = std::ranges::find_if(state.scenes, [&](const auto& loaded) { return scene == loaded.get(); });
    if (place == state.scenes.end()) {
        return; // closed already
    }
    for (const Ref<Object>& root : scene->Roots()) {
        Destroy(root);
    }
    const bool wasActive = state.active == scene;
    state.leaving.push_back(std::move(*place));
    state.scenes.erase(place);
    if (wasActive) {
        if (state.scenes.empty()) {
            state.scenes.push_back(std::make_unique<Scene>());
        }
        state.active = state.scenes.front().get();
    }
}

Task<Ref<Scene>> Scenes::Load(std::string key, SceneMode mode)
{
    const AssetLoad load = Assets::Load<SceneData>(key);
    co_await load;
    const std::string name = key.substr(key.rfind('/') + 1);
    co_return Open(load.Get<SceneData>(), name, mode);
}

Task<Ref<Scene>> Scenes::Load(Ref<Bundle> bundle, std::string name, SceneMode mode)
{
    if (!bundle) {
        Log::Error("The bundle of the scene '" + name + "' is gone");
        co_return Ref<Scene>();
    }
    const AssetLoad load = bundle->Load<SceneData>(name);
    co_await load;
    co_return Open(load.Get<SceneData>(), name, mode);
}

Task<> Scenes::Unload(Ref<Scene> scene)
{
    Close(scene);
    co_await Frames(1);
}

std::vector<Ref<Scene>> Scenes::Loaded()
{
    std::vector<Ref<Scene>> found;
    for (const auto& scene : PerRun<SceneState>().scenes) {
        found.emplace_back(scene.get());
    }
    return found;
}

Ref<Scene> Scenes::Find(std::string_view name)
{
    for (const auto& scene : PerRun<SceneState>().scenes) {
        if (scene->name == name) {
            return scene.get();
        }
    }
    return {};
}

Ref<Scene> Scenes::Active()
{
    return PerRun<SceneState>().active;
}

std::vector<Ref<Object>> Scenes::AllRoots()
{
    SceneState& state = PerRun<SceneState>();
    std::vector<Ref<Object>> roots;
    for (const auto& scene : state.scenes) {
        for (Ref<Object>& root : scene->Roots()) {
            roots.push_back(std::move(root));
        }
    }
    for (Ref<Object>& root : state.keptAlive->Roots()) {
        roots.push_back(std::move(root));
    }
    return roots;
}

std::uint32_t Scenes::TreeVersion()
{
    return PerRun<SceneState>().treeVersion;
}

namespace {

/// Visits every active object here and below, depth first; true ends it.
bool VisitActive(const std::vector<Ref<Object>>& roots, const std::function<bool(Object&)>& visit)
{
    const std::function<bool(Object&)> walk = [&](Object& object) {
        if (!object.IsActive()) {
            return false;
        }
        bool isOver = visit(object);
        object.VisitChildren([&](Object& child) { isOver = isOver || walk(child); });
        return isOver;
    };
    return std::ranges::any_of(roots, [&](const Ref<Object>& root) { return walk(*root); });
}

Ref<Object> FindActive(const std::vector<Ref<Object>>& roots, std::string_view nameOrPath)
{
    const auto slash = nameOrPath.find('/');
    const std::string_view first = nameOrPath.substr(0, slash);
    Ref<Object> found;
    VisitActive(roots, [&](Object& object) {
        if (object.Name() == first) {
            found = slash == std::string_view::npos ? Ref<Object>(&object) : object.Find(nameOrPath.substr(slash + 1));
            if (found && !found->IsActiveInTree()) {
                found = nullptr;
            }
        }
        return static_cast<bool>(found);
    });
    return found;
}

} // namespace

Ref<Object> Scene::FindObject(std::string_view nameOrPath) const
{
    return FindActive(Roots(), nameOrPath);
}

Ref<Object> Scenes::FindObject(std::string_view nameOrPath)
{
    return FindActive(AllRoots(), nameOrPath);
}

} // namespace engine
