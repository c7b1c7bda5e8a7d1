#pragma once

#include "engine/assets/Bundle.h"
#include "engine/json/Json.h"
#include "engine/scene/Component.h"
#include "engine/scene/Scenes.h"

namespace engine {

/// Makes objects out of template data, in three steps so that nothing runs before
/// everything is there: all objects and components, then their members, then
/// their activation. Whatever cannot be read costs one error line that says where
/// it stands, and the rest loads.
class TemplateReader {
public:
    /// `home`: where assets are looked up first. The data must outlive the reader.
    explicit TemplateReader(Ref<Bundle> home) : home(std::move(home)) { }

    /// The object with all below it, not yet filled. Goes under `parent`, or to the
    /// root of `scene` (none: the active one).
    Ref<Object> Build(const Json& node, const Ref<Object>& parent, const Ref<Scene>& scene);
    /// Fills the members of everything built.
    void Fill();
    /// Runs the first callbacks of everything built that is active.
    void Activate();

private:
    friend class MemberResolver;
    struct Part {
        Ref<Component> component;
        const Json* data;
        std::vector<Ref<Object>> scopes; ///< where names are looked up, nearest first
    };

    Ref<Object> BuildBelow(const Json& node, const Ref<Object>& parent, const Ref<Scene>& scene);
    void AddComponents(const Json& node, Object& object);

    Ref<Bundle> home;
    std::vector<Ref<Object>> roots;
    std::vector<Ref<Object>> scopes;
    std::vector<Part> parts;
};

} // namespace engine
