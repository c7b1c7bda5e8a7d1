#pragma once

#include "engine/assets/Asset.h"
#include "engine/json/Json.h"

#include <vector>

namespace engine {

class Bundle;
class Scene;

/// A scene as data: { "objects": [ ... ] }, each entry written like a `Template`.
/// References may reach every object of the scene, by path from a root or by name.
class SceneData : public Asset {
public:
    /// Names in the data are looked up in `home` first, then among the shipped assets.
    explicit SceneData(Json data, Ref<Bundle> home = {});
    ~SceneData() override;
    /// The objects with every "include" replaced by what it names.
    Json::List Expanded() const;
    const Ref<Bundle>& Home() const { return home; }
    /// Makes all objects, fills them, then activates them in order.
    void Build(const Ref<Scene>& scene) const;

    void Hold(std::vector<Ref<Asset>> assets) { held = std::move(assets); }

private:
    Json data;
    Ref<Bundle> home;
    std::vector<Ref<Asset>> held;
};

} // namespace engine
