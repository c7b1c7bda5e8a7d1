#include "engine/scene/TemplateReader.h"

#include "engine/app/App.h"
#include "engine/app/Log.h"
#include "engine/assets/AssetResolver.h"
#include "engine/scene/SceneLoop.h"
#include "engine/types/Type.h"
#include "engine/ui/RectTransform.h"

#include <algorithm>

namespace engine {

namespace {

/// Reads one member of the data; what it cannot be read as costs that member only.
void Try(const Json& data, const std::string& what, const std::function<void()>& read)
{
    try {
        read();
    } catch (const Failure& failure) {
        Log::Error(data.Where() + ": " + what + ": " + failure.what());
    }
}

void ReportUnknown(const Json& data, std::string_view what, std::initializer_list<std::string_view> known)
{
    for (const auto& [name, value] : data.Fields()) {
        if (std::find(known.begin(), known.end(), name) == known.end()) {
            Log::Error(value.Where() + ": " + std::string(what) + " has no '" + name + "'");
        }
    }
}

std::unique_ptr<Transform> ReadPlace(const Json& node, const Ref<Object>& parent)
{
    const Json* rect = node.Find("rect");
    std::unique_ptr<Transform> place = rect != nullptr ? std::make_unique<RectTransform>()
        : parent                                       ? parent->GetTransform().MakeForChild()
                                                       : std::make_unique<Transform>();
    if (const Json* data = rect != nullptr ? rect : node.Find("transform")) {
        if (rect != nullptr) {
            ReportUnknown(*data, "a rect", { "anchor", "pivot", "size", "inset", "position", "rotation", "scale" });
        } else {
            ReportUnknown(*data, "a transform", { "position", "rotation", "scale" });
        }
        try {
            place->Read(*data);
        } catch (const Failure&) { // in one of the members, each of which may come from another template
            for (const auto& member : data->Fields()) {
                Try(member.second, rect != nullptr ? "rect" : "transform",
                    [&] { place->Read(Json::Members { member }); });
            }
        }
    }
    return place;
}

} // namespace

Ref<Object> TemplateReader::Build(const Json& node, const Ref<Object>& parent, const Ref<Scene>& scene)
{
    const Ref<Object> root = BuildBelow(node, parent, scene);
    roots.push_back(root);
    return root;
}

Ref<Object> TemplateReader::BuildBelow(const Json& node, const Ref<Object>& parent, const Ref<Scene>& scene)
{
    ReportUnknown(node, "an object",
        { "name", "tag", "active", "rect", "transform", "components", "children", "include", "set", "scope" });
    std::string name = "Object";
    if (const Json* data = node.Find("name")) {
        Try(*data, "name", [&] { name = data->ToText(); });
    }
    const Ref<Object> object = Object::Create(name, parent, ReadPlace(node, parent));
    if (!parent && scene && object->GetScene() != scene) {
        object->MoveTo(nullptr, scene.Get());
    }
    if (const Json* tag = node.Find("tag")) {
        Try(*tag, "tag", [&] { object->SetTag(tag->ToText()); });
    }
    if (const Json* active = node.Find("active")) {
        Try(*active, "active", [&] { object->active = active->ToBool(); });
    }

    const bool opensScope = scopes.empty() || node.Find("scope") != nullptr;
    if (opensScope) {
        scopes.insert(scopes.begin(), object);
    }
    AddComponents(node, *object);
    for (const Json& child : node["children"].Items()) {
        BuildBelow(child, object, scene);
    }
    if (opensScope) {
        scopes.erase(scopes.begin());
    }
    return object;
}

void TemplateReader::AddComponents(const Json& node, Object& object)
{
    for (const Json& data : node["components"].Items()) {
        const std::string name = data["type"].IsText() ? data["type"].ToText() : "";
        const TypeInfo* type = TypeRegistry::Find(name);
        if (type == nullptr || !type->Is(TypeOf<Component>())) {
            Log::Error(data.Where() + ": there is no component '" + name + "'");
            continue;
        }
        if (type->createTracked == nullptr) {
            Log::Error(data.Where() + ": the component '" + name + "' is abstract");
            continue;
        }
        std::unique_ptr<Component> made(static_cast<Component*>(type->createTracked()));
        parts.push_back({ &object.Adopt(std::move(made), *type), &data, scopes });
    }
}

/// Finds what the members of one component refer to: objects of the same template
/// by path or name, the nearest first, else assets.
class MemberResolver final : public AssetResolver {
public:
    MemberResolver(const TemplateReader& reader, const TemplateReader::Part& part)
        : AssetResolver(reader.home),
          reader(reader),
          part(part)
    {
    }

    Tracked* Resolve(const Json& data, const std::function<bool(Tracked*)>& accepts) override
    {
        const std::string name = data.ToText();
        Tracked* found = nullptr;
        VisitNamed(name, [&](Object& object) {
            found = PartOf(object, accepts);
            return found != nullptr;
        });
        if (found == nullptr) {
            found = FindAsset(name, accepts);
        }
        if (found == nullptr) {
            Report(data, "there is nothing fitting named '" + name + "'");
        }
        return found;
    }

    NamedAction ResolveAction(const Json& data) override
    {
        const std::string action = data.ToText();
        const auto colon = action.rfind(':');
        NamedAction found;
        if (colon != std::string::npos) {
            found.operation = action.substr(colon + 1);
            VisitNamed(std::string_view(action).substr(0, colon), [&](Object& object) {
                for (const auto& component : object.Components()) {
                    component->GetType().VisitOperations(nullptr, [&](const Operation& known, void*) {
                        if (!found.target && known.name == found.operation) {
                            found.target = component.get();
                            found.type = &component->GetType();
                        }
                    });
                }
                return static_cast<bool>(found.target);
            });
        }
        if (!found.target) {
            Report(data, "there is no operation '" + action + "'");
        }
        return found;
    }

    void Report(const Json& data, const std::string& message) override
    {
        Log::Error(data.Where() + ": " + part.component->GetType().Name() + ": " + message);
    }

private:
    using Visit = std::function<bool(Object&)>; // true ends the search

    static Tracked* PartOf(Object& object, const std::function<bool(Tracked*)>& accepts)
    {
        if (accepts(&object)) {
            return &object;
        }
        if (accepts(&object.GetTransform())) {
            return &object.GetTransform();
        }
        for (const auto& component : object.Components()) {
            if (accepts(component.get())) {
                return component.get();
            }
        }
        return nullptr;
    }

    /// Visits what a name may mean, the likeliest first.
    void VisitNamed(std::string_view name, const Visit& visit) const
    {
        if (name == ".") {
            visit(part.component->GetObject());
            return;
        }
        for (const auto* list : { &part.scopes, &reader.roots }) { // the latter: other roots of a scene
            for (const Ref<Object>& scope : *list) {
                if (VisitNamedBelow(*scope, name, visit)) {
                    return;
                }
            }
        }
    }

    static bool VisitNamedBelow(Object& scope, std::string_view name, const Visit& visit)
    {
        if (name.empty()) {
            return visit(scope);
        }
        if (const Ref<Object> below = scope.Find(name); below && visit(*below)) {
            return true;
        }
        const auto slash = name.find('/');
        if (slash != std::string_view::npos) { // the path may begin with the root's own name
            const Ref<Object> below =
                name.substr(0, slash) == scope.Name() ? scope.Find(name.substr(slash + 1)) : nullptr;
            return below && visit(*below);
        }
        bool isOver = false;
        scope.VisitAll([&](Object& object) { isOver = isOver || (object.Name() == name && visit(object)); });
        return isOver;
    }

    const TemplateReader& reader;
    const TemplateReader::Part& part;
};

void TemplateReader::Fill()
{
    for (const Part& part : parts) {
        const TypeInfo& type = part.component->GetType();
        MemberResolver resolver(*this, part);
        App::Guard([&] {
            ReadObject(type, type.fromTracked(part.component.Get()), *part.data, { JsonFlavour::Template, &resolver });
        });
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

} // namespace engine
