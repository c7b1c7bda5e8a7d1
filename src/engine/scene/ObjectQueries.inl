#pragma once

// The look-ups of `Object` by component class.

namespace engine {

template <class T> Ref<T> Object::AddComponent()
{
    const Ref<Component> added = AddComponent(TypeOf<T>());
    return static_cast<T*>(added.Get());
}

template <class T> Ref<T> Object::GetComponent() const
{
    for (const auto& component : components) {
        if (T* found = dynamic_cast<T*>(component.get()); found != nullptr && component->Exists()) {
            return found;
        }
    }
    return {};
}

template <class T> Ref<T> Object::FindComponent(bool withInactive) const
{
    Ref<T> found;
    VisitBelow(withInactive, [&](Object& object) { return static_cast<bool>(found = object.GetComponent<T>()); });
    return found;
}

template <class T> std::vector<Ref<T>> Object::FindComponents(bool withInactive) const
{
    std::vector<Ref<T>> found;
    VisitBelow(withInactive, [&](Object& object) {
        for (const auto& component : object.components) {
            if (T* match = dynamic_cast<T*>(component.get()); match != nullptr && component->Exists()) {
                found.emplace_back(match);
            }
        }
        return false;
    });
    return found;
}

template <class T> Ref<T> Object::FindComponentAbove() const
{
    for (const Object* object = this; object != nullptr; object = object->parent) {
        if (Ref<T> found = object->GetComponent<T>()) {
            return found;
        }
    }
    return {};
}

} // namespace engine
