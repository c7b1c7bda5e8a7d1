#pragma once

#include "engine/scene/Transform.h"
#include "engine/types/TypeInfo.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Component;
class Scene;

/// A thing in a scene: a name, a place in the tree, and components that make it
/// do something. Its scene or parent owns it; everybody else holds a `Ref`.
class Object final : public Tracked {
public:
    ~Object() override;

    /// A new active object without components, as the last child of `parent`, or
    /// at the root of the active scene. Under a view's object it gets a `RectTransform`.
    static Ref<Object> Create(std::string name, const Ref<Object>& parent = {});
    /// The same with another kind of place, such as `RectTransform`.
    static Ref<Object> Create(std::string name, const Ref<Object>& parent, std::unique_ptr<Transform> transform);

    const std::string& Name() const { return name; }
    void SetName(std::string value) { name = std::move(value); }
    const std::string& Tag() const { return tag; }
    void SetTag(std::string value) { tag = std::move(value); }

    /// The object's own flag; it acts only when all ancestors are active too.
    bool IsActive() const { return active; }
    bool IsActiveInTree() const;
    void SetActive(bool value);

    Transform& GetTransform() const { return *transform; }
    Ref<Scene> GetScene() const;

    // Tree. Later siblings draw above earlier ones.
    Ref<Object> Parent() const { return parent; }
    std::vector<Ref<Object>> Children() const; ///< those that still exist
    // A destroyed child keeps its place until the frame ends; its reference is empty.
    int ChildCount() const;
    Ref<Object> Child(int index) const; ///< `ArgumentOutOfRange` beyond the end
    int SiblingIndex() const;
    void SetSiblingIndex(int index);
    void MoveToFront() { SetSiblingIndex(0x7fffffff); } ///< last sibling, drawn above the others
    void MoveToBack() { SetSiblingIndex(0); }
    /// Becomes the last child of `parent` (none: a root of its scene). Keeps its
    /// place in the world, or its layout within the parent.
    void SetParent(const Ref<Object>& parent, bool keepWorldPlace = true);
    bool IsBelow(const Object& ancestor) const; ///< itself included
    /// "child/grandchild", inactive ones included; empty when missing.
    Ref<Object> Find(std::string_view path) const;
    std::string Path() const; ///< from its root down, for messages

    /// Survives every change of scene, with all below it. A child leaves its parent,
    /// unless that is kept already.
    void KeepAlive();

    // Components.
    Ref<Component> AddComponent(const TypeInfo& type);
    Ref<Component> GetComponent(const TypeInfo& type) const;
    template <class T> Ref<T> AddComponent();
    /// The first one of the class, or of a class below it.
    template <class T> Ref<T> GetComponent() const;
    /// The first one here or below, depth first.
    template <class T> Ref<T> FindComponent(bool withInactive = false) const;
    template <class T> std::vector<Ref<T>> FindComponents(bool withInactive = false) const;
    /// The nearest one here or above.
    template <class T> Ref<T> FindComponentAbove() const;
    const std::vector<std::unique_ptr<Component>>& Components() const { return components; }

    /// For the engine's own walks down the tree: children in order, the destroyed ones left out.
    template <class Visit> void VisitChildren(const Visit& visit) const
    {
        for (std::size_t i = 0; i < children.size(); ++i) {
            if (children[i]->Exists()) {
                visit(*children[i]);
            }
        }
    }
    /// The same for everything below, this object included, depth first.
    template <class Visit> void VisitAll(const Visit& visit)
    {
        visit(*this);
        VisitChildren([&](Object& child) { child.VisitAll(visit); });
    }
    /// The parent, also while this object is being destroyed.
    const Object* ParentInTree() const { return parent; }

private:
    friend class Scene;
    friend class SceneLoop;
    friend class Component;
    friend class Scenes;
    friend class TemplateReader;
    friend class ObjectCopier;
    friend struct SceneState;
    friend void Destroy(const Ref<Object>& object);
    friend void DestroyNow(const Ref<Object>& object);

    explicit Object(std::string name);
    Component& Adopt(std::unique_ptr<Component> component, const TypeInfo& type);
    void MoveTo(Object* parent, Scene* scene);
    void MoveAndRefresh(Object* parent, Scene* scene, bool keepWorldPlace);
    void OnChildrenChanged();
    void TellParent(); ///< that this child came, went, or became visible or hidden
    void VisitBelow(bool withInactive, const std::function<bool(Object&)>& visit) const; // true ends it

    std::string name, tag;
    bool active = true;
    Object* parent = nullptr; // the owner
    Scene* scene = nullptr; // only for roots
    std::unique_ptr<Transform> transform;
    std::vector<std::unique_ptr<Component>> components;
    std::vector<std::unique_ptr<Object>> children;
};

} // namespace engine

// The look-ups above need the complete class.
#include "engine/scene/Component.h"
