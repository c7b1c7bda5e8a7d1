#pragma once

#include "engine/assets/Asset.h"
#include "engine/json/Json.h"
#include "engine/scene/Object.h"

namespace engine {

class Bundle;

/// An object with all below it, as data. `Instantiate` makes copies of it.
///
///     {
///       "name": "DialogView",
///       "rect": { "anchor": "center", "size": [860, 520] },      // in views; elsewhere "transform"
///       "components": [ { "type": "Image", "sprite": "ui/panel", "color": "panel" } ],
///       "children": [
///         { "include": "Widgets/PrimaryButton", "name": "Yes",
///           "rect": { "anchor": "bottom", "position": [0, 80] },
///           "set": { "Label": { "Label": { "text": "OK" } } } }
///       ]
///     }
///
/// - "tag" and "active" are optional.
/// - "include" starts from another template. The object's own "name", "rect" and
///   "active" hold over it, "components" and "children" are added, and "set" changes
///   what the included one has: object path or name ("" is its root), then "rect",
///   "transform", "active" or a component's class, then the member. There,
///   "components" and "children" add to the object as well.
/// - A reference to an object or component is its path from the template's root,
///   or its name where that is unique. One to an asset is the asset's address.
/// - A click action is "Object:Operation"; the operation is looked up on all of
///   the object's components.
/// - Colours are "#RRGGBB[AA]" or a name from the theme; vectors are lists.
class Template : public Asset {
public:
    /// Names in the data are looked up in `home` first, then among the shipped assets.
    explicit Template(Json data, Ref<Bundle> home = {});
    ~Template() override;
    /// The data with every "include" replaced by what it names. A template that
    /// includes itself in the end costs an error line and that one part.
    const Json& Expanded();
    const Json& Data() const { return data; }
    const Ref<Bundle>& Home() const { return home; }

    /// Assets that the copies will need stay loaded as long as the template.
    void Hold(std::vector<Ref<Asset>> assets) { held = std::move(assets); }

private:
    Json data;
    Ref<Bundle> home;
    std::vector<Ref<Asset>> held;
    bool isExpanded = false;
    bool isExpanding = false;
};

/// A copy named after the template with "(Clone)" added, under `parent` or at the
/// root of the active scene. An unknown class or member costs one error line.
Ref<Object> Instantiate(const Ref<Template>& source, const Ref<Object>& parent = {});
/// Copies a living object with all below it. References inside point into the copy.
Ref<Object> Clone(const Ref<Object>& source, const Ref<Object>& parent = {});

} // namespace engine
