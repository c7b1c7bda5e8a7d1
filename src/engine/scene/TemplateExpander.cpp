#include "engine/scene/TemplateExpander.h"

#include "engine/app/Log.h"
#include "engine/assets/Catalogue.h"
#include "engine/scene/Template.h"

namespace engine {

namespace {

bool HasName(const Json& node, std::string_view name)
{
    const Json* own = node.Find("name");
    return own != nullptr && own->IsText() && own->ToText() == name;
}

Json* FindChild(Json& node, std::string_view name)
{
    if (Json* children = node.Find("children"); children != nullptr && children->IsList()) {
        for (Json& child : children->EditItems()) {
            if (HasName(child, name)) {
                return &child;
            }
        }
    }
    return nullptr;
}

/// The first node of this name below, depth first.
Json* FindBelow(Json& node, std::string_view name)
{
    if (Json* child = FindChild(node, name)) {
        return child;
    }
    if (Json* children = node.Find("children"); children != nullptr && children->IsList()) {
        for (Json& child : children->EditItems()) {
            if (Json* found = FindBelow(child, name)) {
                return found;
            }
        }
    }
    return nullptr;
}

/// By path from the node ("" is itself), or by name alone.
Json* FindNode(Json& node, std::string_view path)
{
    if (path.empty()) {
        return &node;
    }
    if (path.find('/') == std::string_view::npos) {
        return FindBelow(node, path);
    }
    Json* place = &node;
    while (!path.empty() && place != nullptr) {
        const std::string_view name = path.substr(0, path.find('/'));
        path.remove_prefix(std::min(path.size(), name.size() + 1));
        place = FindChild(*place, name);
    }
    return place;
}

void SetMembers(Json& target, const Json& changes)
{
    for (const auto& [name, value] : changes.Fields()) {
        target.Set(name, value);
    }
}

/// Merges "rect" or "transform" member by member.
void ChangePlace(Json& node, std::string_view kind, const Json& changes)
{
    if (Json* place = node.Find(kind)) {
        SetMembers(*place, changes);
    } else {
        node.Set(kind, changes);
    }
}

Json* FindComponent(Json& node, std::string_view type)
{
    if (Json* components = node.Find("components"); components != nullptr && components->IsList()) {
        for (Json& component : components->EditItems()) {
            if (component["type"] == Json(std::string(type))) {
                return &component;
            }
        }
    }
    return nullptr;
}

void AppendAll(Json& node, std::string_view list, const Json& more)
{
    if (more.Items().empty()) {
        return;
    }
    if (node.Find(list) == nullptr) {
        node.Set(list, Json::Array());
    }
    for (const Json& item : more.Items()) {
        node.Find(list)->Append(item);
    }
}

void ChangeNode(Json& node, std::string_view path, const Json& changes)
{
    for (const auto& [name, value] : changes.Fields()) {
        if (name == "rect" || name == "transform") {
            ChangePlace(node, name, value);
        } else if (name == "components" || name == "children") {
            AppendAll(node, name, value);
        } else if (name == "active" || name == "tag" || name == "name") {
            node.Set(name, value);
        } else if (Json* component = FindComponent(node, name)) {
            SetMembers(*component, value);
        } else {
            Log::Error(value.Where() + ": 'set' changes the component '" + name + "', which '" + std::string(path)
                + "' does not have");
        }
    }
}

int CountObjects(const Json& node)
{
    int count = 1;
    for (const Json& child : node["children"].Items()) {
        count += CountObjects(child);
    }
    return count;
}

} // namespace

Json TemplateExpander::Expand(const Json& node)
{
    Json expanded = node;
    ExpandChildren(expanded);
    if (node.Find("include") == nullptr) {
        return expanded;
    }
    if (Json* changes = expanded.Find("set"); changes != nullptr && changes->IsObject()) {
        for (auto& [path, change] : changes->EditFields()) {
            ExpandChildren(change);
        }
    }
    return Include(expanded);
}

void TemplateExpander::ExpandChildren(Json& node)
{
    if (Json* children = node.Find("children"); children != nullptr && children->IsList()) {
        for (Json& child : children->EditItems()) {
            child = Expand(child);
        }
    }
}

Json TemplateExpander::Included(const Json& include)
{
    const std::string name = include.IsText() ? include.ToText() : "";
    AssetShelf* shelf = Catalogue::ShelfWith(name, AssetType::Template, home);
    if (shelf == nullptr) {
        Log::Error(include.Where() + ": there is no template '" + name + "' to include");
        return Json::Object();
    }
    const Ref<Asset> asset = shelf->Get(name, AssetType::Template);
    auto* base = dynamic_cast<Template*>(asset.Get());
    if (base == nullptr) {
        return Json::Object(); // the file is damaged, as the log says
    }
    const Json& data = base->Expanded();
    // Ten templates that include each other ten times each are ten thousand million objects.
    constexpr int MostObjects = 5000;
    included += CountObjects(data);
    if (included > MostObjects) {
        Log::Error(include.Where() + ": more than " + std::to_string(MostObjects) + " objects are included");
        return Json::Object();
    }
    return data;
}

Json TemplateExpander::Include(const Json& node)
{
    Json expanded = Included(node["include"]);
    expanded.Set("scope", true); // names inside are looked up inside first
    for (const char* own : { "name", "tag", "active" }) {
        if (const Json* value = node.Find(own)) {
            expanded.Set(own, *value);
        }
    }
    for (const char* place : { "rect", "transform" }) {
        if (const Json* value = node.Find(place)) {
            ChangePlace(expanded, place, *value);
        }
    }
    for (const auto& [path, changes] : node["set"].Fields()) {
        if (Json* target = FindNode(expanded, path)) {
            ChangeNode(*target, path, changes);
        } else {
            Log::Error(changes.Where() + ": 'set' changes the object '" + path + "', which '" + node["include"].ToText()
                + "' does not have");
        }
    }
    AppendAll(expanded, "components", node["components"]);
    AppendAll(expanded, "children", node["children"]);
    return expanded;
}

} // namespace engine
