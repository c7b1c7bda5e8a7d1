#include "engine/scene/ObjectCopier.h"

#include "engine/app/App.h"
#include "engine/scene/SceneLoop.h"
#include "engine/types/Type.h"

namespace engine {

Ref<Object> ObjectCopier::Copy(const Object& source, const Ref<Object>& parent)
{
    CopyBelow(source, parent);
    root->SetName(source.Name() + "(Clone)");
    for (const auto& [original, copy] : components) {
        CopyMembers(*original, *copy);
    }
    for (const auto& [original, copy] : components) {
        App::Guard([&] { copy->AfterRead(); });
    }
    if (root->IsActiveInTree()) {
        SceneLoop::Refresh(*root);
    }
    return root;
}

void ObjectCopier::CopyBelow(const Object& source, const Ref<Object>& parent)
{
    std::unique_ptr<Transform> place = source.GetTransform().MakeForSibling();
    place->CopyFrom(source.GetTransform());
    const Ref<Object> copy = Object::Create(source.Name(), parent, std::move(place));
    copy->SetTag(source.Tag());
    copy->active = source.active;
    if (!root) {
        root = copy;
    }
    copies[&source] = copy.Get();
    copies[&source.GetTransform()] = &copy->GetTransform();
    for (const auto& component : source.components) {
        if (component->Exists()) {
            App::Guard([&] { component->BeforeWrite(); });
            std::unique_ptr<Component> made(static_cast<Component*>(component->GetType().createTracked()));
            Component& adopted = copy->Adopt(std::move(made), component->GetType());
            copies[component.get()] = &adopted;
            components.emplace_back(component.get(), &adopted);
        }
    }
    source.VisitChildren([&](const Object& child) {
        if (root != &child) { // the copy may go below its own source
            CopyBelow(child, copy);
        }
    });
}

void ObjectCopier::CopyMembers(const Component& source, Component& copy) const
{
    const auto redirect = [this](Tracked* target) {
        const auto found = copies.find(target);
        return found == copies.end() ? target : found->second;
    };
    const TypeInfo& type = copy.GetType();
    std::vector<const void*> parts; // the source's part that declares each member, in the order of the visit
    type.VisitFields(
        type.fromTracked(const_cast<Component*>(&source)), [&](const Field&, void* part) { parts.push_back(part); });
    std::size_t next = 0;
    type.VisitFields(type.fromTracked(&copy), [&](const Field& field, void* part) {
        const void* from = parts[next++];
        if (!field.readOnly) {
            const auto value = field.type->MakeVariable();
            field.Get(from, value.get());
            field.type->Redirect(value.get(), redirect);
            field.Set(part, value.get());
        }
    });
}

} // namespace engine
