#pragma once

#include "engine/async/Task.h"
#include "engine/scene/Object.h"

namespace engine {

class Bundle;
class SceneData;

/// A tree of objects that comes and goes as one.
class Scene : public Tracked {
public:
    const std::string& Name() const { return name; }
    std::vector<Ref<Object>> Roots() const;
    Ref<Object> Find(std::string_view path) const; ///< "Root/child"; inactive ones included
    /// An active object anywhere in the scene, by name or by a path from there.
    Ref<Object> FindObject(std::string_view nameOrPath) const;

private:
    friend class Object;
    friend class SceneLoop;
    friend class Scenes;
    friend struct SceneState;

    std::string name;
    std::vector<std::unique_ptr<Object>> roots;
};

enum class SceneMode { Single, Additive };

/// The loaded scenes. There is always one; before the first load it is an empty one.
class Scenes {
public:
    /// Loads the scene at this catalogue key. Ends when its objects are active;
    /// a missing or broken scene gives an empty reference and one error line.
    static Task<Ref<Scene>> Load(std::string key, SceneMode mode = SceneMode::Single);
    static Task<Ref<Scene>> Load(Ref<Bundle> bundle, std::string name, SceneMode mode);
    /// Destroys the scene's objects; ends one frame later. The oldest loaded
    /// scene becomes active when the active one goes.
    static Task<> Unload(Ref<Scene> scene);

    static std::vector<Ref<Scene>> Loaded(); ///< oldest first
    static Ref<Scene> Find(std::string_view name);
    static Ref<Scene> Active(); ///< where new objects go

    // Look-ups in all scenes; active objects only.
    static Ref<Object> FindObject(std::string_view nameOrPath);
    template <class T> static Ref<T> FindComponent()
    {
        for (const auto& root : AllRoots()) {
            if (root->IsActive()) {
                if (Ref<T> found = root->template FindComponent<T>()) {
                    return found;
                }
            }
        }
        return {};
    }
    template <class T> static std::vector<Ref<T>> FindComponents(bool withInactive = false)
    {
        std::vector<Ref<T>> all;
        for (const auto& root : AllRoots()) {
            if (withInactive || root->IsActive()) {
                for (auto& found : root->template FindComponents<T>(withInactive)) {
                    all.push_back(std::move(found));
                }
            }
        }
        return all;
    }
    /// Grows with every change of the tree or of what is active in it.
    static std::uint32_t TreeVersion();
    /// Roots of all scenes and the kept-alive objects, oldest scene first.
    static std::vector<Ref<Object>> AllRoots();

private:
    static Ref<Scene> Open(const Ref<SceneData>& data, std::string name, SceneMode mode);
    static void Close(const Ref<Scene>& scene);
};

} // namespace engine
