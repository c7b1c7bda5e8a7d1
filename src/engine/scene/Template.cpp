#include "engine/scene/Template.h"

#include "engine/app/App.h"
#include "engine/app/Log.h"
#include "engine/assets/Assets.h"
#include "engine/json/JsonConvert.h"
#include "engine/scene/SceneData.h"
#include "engine/scene/SceneLoop.h"
#include "engine/scene/TemplateReader.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Theme.h"

#include <unordered_map>

namespace engine {

namespace {

/// The node at a path below `node` ("" is itself), or else the first one with
/// that name, depth first.
Json* FindNode(Json& node, std::string_view path)
{
    if (path.empty()) {
        return &node;
    }
    const auto children = [](Json& parent) -> Json::List* {
        const Json* list = parent.Find("children");
        return list == nullptr ? nullptr : &const_cast<Json*>(list)->EditItems();
    };
    Json* place = &node;
    for (std::string_view rest = path; !rest.empty() && place != nullptr;) {
        const std::string_view name = rest.substr(0, rest.find('/'));
        rest.remove_prefix(std::min(rest.size(), name.size() + 1));
        Json* next = nullptr;
        if (Json::List* list = children(*place)) {
            for (Json& child : *list) {
                if (next == nullptr && child["name"] == Json(std::string(name))) {
                    next = &child;
                }
            }
        }
        place = next;
    }
    if (place == nullptr && path.find('/') == std::string_view::npos) {
        if (Json::List* list = children(node)) {
            for (Json& child : *list) {
                if (Json* found = FindNode(child, path)) {
                    return found;
                }
            }
        }
    }
    return place;
}

void SetMembers(Json& target, const Json& changes)
{
    for (const auto& [name, value] : changes.Fields()) {
        target.Set(name, value);
    }
}

void ApplyChanges(Json& node, const Json& changes, const std::string& source)
{
    for (const auto& [path, change] : changes.Fields()) {
        Json* target = FindNode(node, path);
        if (target == nullptr) {
            Log::Error(source + ": \"set\" names the missing object '" + path + "'");
            continue;
        }
        for (const auto& [name, value] : change.Fields()) {
            if (name == "rect" || name == "transform") {
                Json place = (*target)[name];
                SetMembers(place, value);
                target->Set(name, std::move(place));
                continue;
            }
            if (name == "active" || name == "tag" || name == "name") {
                target->Set(name, value);
                continue;
            }
            bool isFound = false;
            if (target->Find("components") != nullptr) {
                for (Json& component : const_cast<Json*>(target->Find("components"))->EditItems()) {
                    if (!isFound && component["type"] == Json(name)) {
                        SetMembers(component, value);
                        isFound = true;
                    }
                }
            }
            if (!isFound) {
                Log::Error(source + ": \"set\" names the component '" + name + "', which '" + path + "' does not have");
            }
        }
    }
}

void AppendAll(Json& node, std::string_view list, const Json& more)
{
    if (!more.Items().empty()) {
        Json all = node[list];
        for (const Json& item : more.Items()) {
            all.Append(item);
        }
        node.Set(list, std::move(all));
    }
}

} // namespace

TemplateReader::TemplateReader(std::string source) : source(std::move(source)) { }

Json TemplateReader::Expand(const Json& node, const std::string& source)
{
    constexpr int DeepestInclude = 32;
    static thread_local int depth = 0;
    struct Level {
        Level() { ++depth; }
        ~Level() { --depth; }
    } const level;
    if (depth > DeepestInclude * 4) {
        throw FormatFailure(source + ": templates include each other in a circle");
    }

    Json expanded = Json::Object();
    Json children = Json::Array();
    for (const Json& child : node["children"].Items()) {
        children.Append(Expand(child, source));
    }
    const Json* include = node.Find("include");
    if (include == nullptr) {
        expanded = node;
        if (!children.Items().empty()) {
            expanded.Set("children", std::move(children));
        }
        return expanded;
    }
    const Ref<Template> base = Assets::LoadNow<Template>(include->ToText());
    if (!base) {
        Log::Error(source + ": the included template '" + include->ToText() + "' is missing");
    } else {
        expanded = base->Expanded();
    }
    expanded.Set("scope", true); // names inside are looked up inside first
    for (const char* own : { "name", "tag", "active" }) {
        if (const Json* value = node.Find(own)) {
            expanded.Set(own, *value);
        }
    }
    for (const char* place : { "rect", "transform" }) {
        if (const Json* value = node.Find(place)) {
            Json merged = expanded[place];
            SetMembers(merged, *value);
            expanded.Set(place, std::move(merged));
        }
    }
    ApplyChanges(expanded, node["set"], source);
    AppendAll(expanded, "components", node["components"]);
    AppendAll(expanded, "children", children);
    return expanded;
}

Ref<Object> TemplateReader::Build(const Json& node, const Ref<Object>& parent, const Ref<Scene>& scene)
{
    const Ref<Object> root = BuildBelow(node, parent, scene);
    roots.push_back(root);
    return root;
}

Ref<Object> TemplateReader::BuildBelow(const Json& node, const Ref<Object>& parent, const Ref<Scene>& scene)
{
    std::unique_ptr<Transform> place;
    const Json* rect = node.Find("rect");
    if (rect != nullptr) {
        place = std::make_unique<RectTransform>();
    } else if (parent) {
        place = parent->GetTransform().MakeForChild();
    } else {
        place = std::make_unique<Transform>();
    }
    if (const Json* data = rect != nullptr ? rect : node.Find("transform")) {
        try {
            place->Read(*data);
        } catch (const Failure& failure) {
            Log::Error(source + ": place of '" + node["name"].ToText() + "': " + failure.what());
        }
    }
    const Json* name = node.Find("name");
    const Ref<Object> object = Object::Create(name == nullptr ? "Object" : name->ToText(), parent, std::move(place));
    if (!parent && scene && object->GetScene() != scene) {
        object->MoveTo(nullptr, scene.Get());
    }
    if (const Json* tag = node.Find("tag")) {
        object->SetTag(tag->ToText());
    }
    if (const Json* active = node.Find("active")) {
        object->active = active->ToBool();
    }

    const bool opensScope = scopes.empty() || node.Find("scope") != nullptr;
    if (opensScope) {
        scopes.insert(scopes.begin(), object);
    }
    for (const Json& data : node["components"].Items()) {
        const std::string typeName = data["type"].IsText() ? data["type"].ToText() : "";
        const TypeInfo* type = TypeRegistry::Find(typeName);
        if (type == nullptr || type->createTracked == nullptr || !type->Is(TypeOf<Component>())) {
            Log::Error(source + ": there is no component '" + typeName + "' for '" + object->Path() + "'");
            continue;
        }
        std::unique_ptr<Component> made(static_cast<Component*>(type->createTracked()));
        parts.push_back({ &object->Adopt(std::move(made), *type), &data, scopes });
    }
    for (const Json& child : node["children"].Items()) {
        BuildBelow(child, object, scene);
    }
    if (opensScope) {
        scopes.erase(scopes.begin());
    }
    return object;
}

/// Finds what the members of one component refer to.
class FieldResolver final : public ReferenceResolver {
public:
    FieldResolver(const TemplateReader& reader, const TemplateReader::Part& part) : reader(reader), part(part) { }

    Tracked* Resolve(const Json& data, const std::function<bool(Tracked*)>& accepts) override
    {
        const std::string name = data.ToText();
        for (const Ref<Object>& object : Candidates(name)) {
            if (accepts(object.Get())) {
                return object.Get();
            }
            if (accepts(&object->GetTransform())) {
                return &object->GetTransform();
            }
            for (const auto& component : object->Components()) {
                if (accepts(component.get())) {
                    return component.get();
                }
            }
        }
        for (const AssetType type : { AssetType::Sprite, AssetType::Texture, AssetType::Template, AssetType::Sound,
                 AssetType::Font, AssetType::Data, AssetType::Text, AssetType::Look, AssetType::Atlas }) {
            if (Assets::Has(name, type)) {
                if (const Ref<Asset> asset = Assets::LoadNow(name, type); asset && accepts(asset.Get())) {
                    return asset.Get();
                }
            }
        }
        Report("there is no fitting '" + name + "'");
        return nullptr;
    }

    NamedAction ResolveAction(std::string_view action) override
    {
        const auto colon = action.rfind(':');
        if (colon != std::string_view::npos) {
            const std::string operation(action.substr(colon + 1));
            for (const Ref<Object>& object : Candidates(action.substr(0, colon))) {
                for (const auto& component : object->Components()) {
                    bool hasOperation = false;
                    component->GetType().VisitOperations(
                        nullptr, [&](const Operation& known, void*) { hasOperation |= known.name == operation; });
                    if (hasOperation) {
                        return { component.get(), &component->GetType(), operation };
                    }
                }
            }
        }
        Report("there is no operation '" + std::string(action) + "'");
        return {};
    }

    std::optional<Color> ResolveColor(std::string_view name) override { return Theme::FindColor(name); }

    void Report(const std::string& message) override
    {
        Log::Error(reader.source + ": " + part.component->GetObject().Path() + " " + part.component->GetType().Name()
            + ": " + message);
    }

private:
    /// Objects that a name may mean, the likeliest first: by path, then by name,
    /// in the nearest template first.
    std::vector<Ref<Object>> Candidates(std::string_view name) const
    {
        std::vector<Ref<Object>> found;
        if (name == ".") {
            found.emplace_back(&part.component->GetObject());
            return found;
        }
        const auto look = [&](const Ref<Object>& scope) {
            if (name.empty() || name == scope->Name()) {
                found.push_back(scope);
            }
            if (const Ref<Object> below = scope->Find(name)) {
                found.push_back(below);
            }
            if (name.find('/') == std::string_view::npos && !name.empty()) {
                scope->VisitAll([&](Object& object) {
                    if (object.Name() == name) {
                        found.emplace_back(&object);
                    }
                });
            } else if (name.starts_with(scope->Name() + "/")) {
                if (const Ref<Object> below = scope->Find(name.substr(scope->Name().size() + 1))) {
                    found.push_back(below);
                }
            }
        };
        for (const Ref<Object>& scope : part.scopes) {
            look(scope);
        }
        for (const Ref<Object>& root : reader.roots) { // the other roots of a scene
            look(root);
        }
        return found;
    }

    const TemplateReader& reader;
    const TemplateReader::Part& part;
};

void TemplateReader::Fill()
{
    for (const Part& part : parts) {
        Component& component = *part.component;
        FieldResolver resolver(*this, part);
        const TypeInfo& type = component.GetType();
        void* object = type.fromTracked(&component);
        for (const auto& [name, value] : part.data->Fields()) {
            bool isKnown = name == "type";
            type.VisitFields(
                nullptr, [&](const Field& field, void*) { isKnown |= field.name == name && !field.readOnly; });
            if (!isKnown) {
                resolver.Report("there is no member '" + name + "'");
            }
        }
        ReadObject(type, object, *part.data, { JsonFlavour::Template, &resolver });
    }
    for (const Part& part : parts) {
        App::Guard([&] { part.component->AfterRead(); });
    }
}

void TemplateReader::Activate()
{
    for (const Ref<Object>& root : roots) {
        if (root && root->IsActiveInTree()) {
            SceneLoop::Refresh(*root);
        }
    }
}

Ref<Object> TemplateReader::Copy(const Object& source, const Ref<Object>& parent)
{
    std::unordered_map<const Tracked*, Tracked*> copies;
    std::vector<std::pair<const Component*, Component*>> components;
    const std::function<Ref<Object>(const Object&, const Ref<Object>&)> copyBelow = [&](const Object& original,
                                                                                        const Ref<Object>& above) {
        std::unique_ptr<Transform> place = original.GetTransform().MakeForSibling();
        place->CopyFrom(original.GetTransform());
        const Ref<Object> copy = Object::Create(original.Name(), above, std::move(place));
        copy->SetTag(original.Tag());
        copy->active = original.active;
        copies[&original] = copy.Get();
        copies[&original.GetTransform()] = &copy->GetTransform();
        for (const auto& component : original.components) {
            if (component->Exists()) {
                App::Guard([&] { component->BeforeWrite(); });
                std::unique_ptr<Component> made(static_cast<Component*>(component->GetType().createTracked()));
                Component& adopted = copy->Adopt(std::move(made), component->GetType());
                copies[component.get()] = &adopted;
                components.emplace_back(component.get(), &adopted);
            }
        }
        original.VisitChildren([&](const Object& child) { copyBelow(child, copy); });
        return copy;
    };
    const Ref<Object> root = copyBelow(source, parent);
    root->SetName(source.Name() + "(Clone)");

    const auto redirect = [&](Tracked* target) {
        const auto copy = copies.find(target);
        return copy == copies.end() ? target : copy->second;
    };
    for (const auto& [original, copy] : components) {
        const TypeInfo& type = copy->GetType();
        std::vector<void*> parts; // the original's part that declares each field, in the order of the visit
        type.VisitFields(type.fromTracked(const_cast<Component*>(original)),
            [&](const Field&, void* part) { parts.push_back(part); });
        std::size_t next = 0;
        type.VisitFields(type.fromTracked(copy), [&](const Field& field, void* part) {
            const void* from = parts[next++];
            if (!field.readOnly) {
                const auto value = field.type->MakeVariable();
                field.get(from, value.get());
                field.type->Redirect(value.get(), redirect);
                field.set(part, value.get());
            }
        });
    }
    for (const auto& [original, copy] : components) {
        App::Guard([&] { copy->AfterRead(); });
    }
    if (root->IsActiveInTree()) {
        SceneLoop::Refresh(*root);
    }
    return root;
}

const Json& Template::Expanded()
{
    if (!isExpanded) {
        data = TemplateReader::Expand(data, Name());
        isExpanded = true;
    }
    return data;
}

Ref<Object> Instantiate(const Ref<Template>& source, const Ref<Object>& parent)
{
    TemplateReader reader(source->Name());
    const Ref<Object> copy = reader.Build(source->Expanded(), parent, {});
    reader.Fill(); // references may name the root as the template does
    copy->SetName(copy->Name() + "(Clone)");
    reader.Activate();
    return copy;
}

Ref<Object> Clone(const Ref<Object>& source, const Ref<Object>& parent)
{
    return TemplateReader::Copy(*source, parent);
}

void SceneData::Build(const Ref<Scene>& scene) const
{
    TemplateReader reader(Name());
    Json::List expanded; // must outlive the filling
    for (const Json& object : data["objects"].Items()) {
        expanded.push_back(TemplateReader::Expand(object, Name()));
    }
    for (const Json& object : expanded) {
        reader.Build(object, {}, scene);
    }
    reader.Fill();
    reader.Activate();
}

} // namespace engine
