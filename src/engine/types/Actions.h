#pragma once

#include "engine/types/Callback.h"
#include "engine/types/TypeInfo.h"

namespace engine {

/// An operation of a component, named by data.
struct NamedAction {
    Ref<Tracked> target;
    const TypeInfo* type = nullptr; ///< the target's class
    std::string operation;

    void operator()() const
    {
        if (Tracked* object = target.Get()) {
            type->CallOperation(type->fromTracked(object), operation);
        }
    }
};

/// What happens on a click: first what the template names, then what code has
/// added. A copy of the owner keeps the template's actions, pointed at the copy.
class Actions {
public:
    Actions() = default;
    Actions(const Actions& other) : named(other.named) { }
    Actions& operator=(const Actions& other)
    {
        named = other.named;
        return *this;
    }

    void Add(Action action) { added.Add(std::move(action)); }
    void Remove(const Action& action) { added.Remove(action); }
    void RemoveAll() { added.Clear(); } ///< the template's actions stay
    void operator()()
    {
        const auto first = named;
        for (const NamedAction& action : first) {
            action();
        }
        added();
    }

    std::vector<NamedAction> named;

private:
    Event<> added;
};

} // namespace engine
