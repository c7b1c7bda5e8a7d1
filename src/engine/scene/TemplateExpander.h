#pragma once

#include "engine/assets/Bundle.h"
#include "engine/json/Json.h"

namespace engine {

/// Replaces every "include" in template data by the template it names, changed
/// as the including place says. See `Template` for the form of the data.
class TemplateExpander {
public:
    /// `home`: where included templates are looked up first.
    explicit TemplateExpander(Ref<Bundle> home) : home(std::move(home)) { }

    Json Expand(const Json& node);

private:
    void ExpandChildren(Json& node);
    Json Include(const Json& node);
    Json Included(const Json& include);

    Ref<Bundle> home;
    int included = 0; ///< objects that came in so far
};

} // namespace engine
