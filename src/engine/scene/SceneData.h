#pragma once

#include "engine/assets/Asset.h"
#include "engine/json/Json.h"

namespace engine {

class Scene;

/// A scene as data: { "objects": [ ... ] }, each entry written like a `Template`.
/// References may reach every object of the scene, by path from a root or by name.
class SceneData : public Asset {
public:
    explicit SceneData(Json data) : data(std::move(data)) { }
    const Json& Data() const { return data; }
    /// Makes all objects, fills them, then activates them in order.
    void Build(const Ref<Scene>& scene) const;

private:
    Json data;
};

} // namespace engine
