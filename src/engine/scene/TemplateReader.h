#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Scenes.h"
#include "engine/types/ValueType.h"

namespace engine {

/// Makes objects out of template data, in three steps so that nothing runs before
/// everything is there: all objects and components, then their members, then
/// their activation by the caller.
class TemplateReader {
public:
    /// `source` names the template in messages.
    explicit TemplateReader(std::string source);

    /// Replaces every "include" by what it names, changed as the data says.
    static Json Expand(const Json& node, const std::string& source);

    /// The object with all below it, not yet filled. Goes under `parent`, inactive
    /// in the eyes of the frame loop until `Finish`.
    Ref<Object> Build(const Json& node, const Ref<Object>& parent, const Ref<Scene>& scene);
    /// Fills the members of everything built.
    void Fill();
    /// Runs the first callbacks of everything built that is active.
    void Activate();

    /// What a copy of a living object needs: the same steps from objects instead of data.
    static Ref<Object> Copy(const Object& source, const Ref<Object>& parent);

private:
    friend class FieldResolver;
    struct Part {
        Ref<Component> component;
        const Json* data;
        std::vector<Ref<Object>> scopes; // where names are looked up, nearest first
    };

    Ref<Object> BuildBelow(const Json& node, const Ref<Object>& parent, const Ref<Scene>& scene);

    std::string source;
    std::vector<Ref<Object>> roots;
    std::vector<Ref<Object>> scopes;
    std::vector<Part> parts;
};

} // namespace engine
