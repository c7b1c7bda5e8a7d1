#include "engine/scene/Object.h"

#include "engine/app/App.h"
#include "engine/scene/SceneState.h"
#include "engine/types/Type.h"

#include <algorithm>

namespace engine {

Object::Object(std::string name) : name(std::move(name)) { }
Object::~Object() = default;

Ref<Object> Object::Create(std::string name, const Ref<Object>& parent)
{
    return Create(std::move(name), parent, parent ? parent->transform->MakeForChild() : std::make_unique<Transform>());
}

Ref<Object> Object::Create(std::string name, const Ref<Object>& parent, std::unique_ptr<Transform> transform)
{
    std::unique_ptr<Object> object(new Object(std::move(name)));
    transform->object = object.get();
    object->transform = std::move(transform);
    object->parent = parent.Get();
    object->scene = parent ? nullptr : Scenes::Active().Get();
    auto& siblings = parent ? parent->children : object->scene->roots;
    Object& created = *siblings.emplace_back(std::move(object));
    created.transform->MarkMoved(); // what it has worked out so far was without its parent
    created.TellParent();
    return &created;
}

bool Object::IsActiveInTree() const
{
    for (const Object* object = this; object != nullptr; object = object->parent) {
        if (!object->active || !object->Exists()) {
            return false;
        }
    }
    return true;
}

void Object::SetActive(bool value)
{
    if (active == value || !Exists()) {
        return;
    }
    active = value;
    TellParent();
    if (parent == nullptr || parent->IsActiveInTree()) {
        SceneLoop::Refresh(*this);
    }
}

Ref<Scene> Object::GetScene() const
{
    const Object* root = this;
    while (root->parent != nullptr) {
        root = root->parent;
    }
    return root->scene;
}

std::vector<Ref<Object>> Object::Children() const
{
    std::vector<Ref<Object>> found;
    found.reserve(children.size());
    VisitChildren([&](Object& child) { found.emplace_back(&child); });
    return found;
}

int Object::ChildCount() const
{
    return static_cast<int>(children.size());
}

Ref<Object> Object::Child(int index) const
{
    if (index < 0 || index >= ChildCount()) {
        throw ArgumentOutOfRange("'" + Path() + "' has no such child", "index");
    }
    return children[index].get();
}

int Object::SiblingIndex() const
{
    const auto& siblings = parent != nullptr ? parent->children : scene->roots;
    return static_cast<int>(std::find_if(siblings.begin(), siblings.end(), [this](const auto& other) {
        return other.get() == this;
    }) - siblings.begin());
}

void Object::SetSiblingIndex(int index)
{
    auto& siblings = parent != nullptr ? parent->children : scene->roots;
    const int last = static_cast<int>(siblings.size()) - 1;
    const int from = SiblingIndex(), to = std::clamp(index, 0, last);
    if (from == to) {
        return;
    }
    if (from < to) {
        std::rotate(siblings.begin() + from, siblings.begin() + from + 1, siblings.begin() + to + 1);
    } else {
        std::rotate(siblings.begin() + to, siblings.begin() + from, siblings.begin() + from + 1);
    }
    TellParent();
}

void Object::SetParent(const Ref<Object>& newParent, bool keepWorldPlace)
{
    if (newParent && newParent->IsBelow(*this)) {
        throw ArgumentFailure("'" + Path() + "' cannot move below itself", "parent");
    }
    // What is destroyed goes with the tree it was destroyed in.
    if (newParent.Get() == parent || !Exists()) {
        return;
    }
    MoveAndRefresh(newParent.Get(), newParent ? nullptr : GetScene().Get(), keepWorldPlace);
}

void Object::MoveAndRefresh(Object* newParent, Scene* newScene, bool keepWorldPlace)
{
    const Matrix place = transform->LocalToWorld();
    MoveTo(newParent, newScene);
    if (keepWorldPlace) {
        transform->PlaceInWorld(place);
    }
    SceneLoop::Refresh(*this);
}

void Object::MoveTo(Object* newParent, Scene* newScene)
{
    TellParent();
    std::unique_ptr<Object> self = SceneLoop::TakeOut(*this);
    parent = newParent;
    scene = newScene;
    (newParent != nullptr ? newParent->children : newScene->roots).push_back(std::move(self));
    transform->MarkMoved();
    TellParent();
}

void Object::TellParent()
{
    ++PerRun<SceneState>().treeVersion;
    if (parent != nullptr && parent->Exists()) {
        parent->OnChildrenChanged();
    }
}

void Object::OnChildrenChanged()
{
    for (const auto& component : components) {
        if (component->Exists()) {
            component->OnChildrenChanged();
        }
    }
}

bool Object::IsBelow(const Object& ancestor) const
{
    for (const Object* object = this; object != nullptr; object = object->parent) {
        if (object == &ancestor) {
            return true;
        }
    }
    return false;
}

Ref<Object> Object::Find(std::string_view path) const
{
    const std::string_view first = path.substr(0, path.find('/'));
    for (const auto& child : children) {
        if (child->Exists() && child->name == first) {
            if (first.size() == path.size()) {
                return child.get();
            }
            if (Ref<Object> found = child->Find(path.substr(first.size() + 1))) {
                return found;
            }
        }
    }
    return {};
}

std::string Object::Path() const
{
    return parent == nullptr ? name : parent->Path() + "/" + name;
}

void Object::KeepAlive()
{
    Scene* kept = PerRun<SceneState>().keptAlive.get();
    if (Exists() && GetScene() != kept) {
        MoveAndRefresh(nullptr, kept, true);
    }
}

Component& Object::Adopt(std::unique_ptr<Component> component, const TypeInfo& type)
{
    component->object = this;
    component->type = &type;
    component->creationNumber = ++PerRun<SceneState>().componentsMade;
    return *components.emplace_back(std::move(component));
}

Ref<Component> Object::AddComponent(const TypeInfo& type)
{
    if (type.createTracked == nullptr || !type.Is(TypeOf<Component>())) {
        throw ArgumentFailure("'" + type.FullName() + "' is not a component that can be made", "type");
    }
    if (!Exists()) {
        ThrowNullReference();
    }
    std::unique_ptr<Component> made(static_cast<Component*>(type.createTracked()));
    Component& added = Adopt(std::move(made), type);
    const Ref<Component> ref(&added);
    SceneLoop::Refresh(added);
    return ref;
}

Ref<Component> Object::GetComponent(const TypeInfo& type) const
{
    for (const auto& component : components) {
        if (component->Exists() && component->GetType().Is(type)) {
            return component.get();
        }
    }
    return {};
}

void Object::VisitBelow(bool withInactive, const std::function<bool(Object&)>& visit) const
{
    // Depth first, without recursion into a lambda: true from `visit` ends everything.
    const std::function<bool(const Object&)> walk = [&](const Object& object) {
        if (!object.Exists() || (!withInactive && !object.active)) {
            return false;
        }
        if (visit(const_cast<Object&>(object))) {
            return true;
        }
        for (std::size_t i = 0; i < object.children.size(); ++i) {
            if (walk(*object.children[i])) {
                return true;
            }
        }
        return false;
    };
    walk(*this);
}

} // namespace engine
