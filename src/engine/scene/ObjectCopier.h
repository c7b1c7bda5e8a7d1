#pragma once

#include "engine/scene/Component.h"

#include <unordered_map>
#include <utility>
#include <vector>

namespace engine {

/// Copies a living object with all below it, in the steps in which templates are
/// read: all objects and components, then their members, then their activation.
class ObjectCopier {
public:
    /// References to anything inside the source point into the copy, all others stay.
    Ref<Object> Copy(const Object& source, const Ref<Object>& parent);

private:
    void CopyBelow(const Object& source, const Ref<Object>& parent);
    void CopyMembers(const Component& source, Component& copy) const;

    Ref<Object> root; // of the copy
    std::unordered_map<const Tracked*, Tracked*> copies;
    std::vector<std::pair<const Component*, Component*>> components;
};

} // namespace engine
