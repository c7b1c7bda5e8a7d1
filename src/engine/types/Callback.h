#pragma once

#include "engine/types/Ref.h"

#include <algorithm>
#include <functional>
#include <memory>
#include <vector>

namespace engine {

template <class Signature> class Callback;

/// Something to call later. Made of an object and an operation it equals every
/// other callback made of the same two, so a listener is removed by a freshly
/// written copy; a plain lambda equals only its own copies. A tracked object is
/// held weakly: once it is gone, calling does nothing.
template <class... Arguments> class Callback<void(Arguments...)> {
public:
    Callback() = default;
    Callback(std::nullptr_t) { }

    /// An operation of a tracked object. The operation may be private to the caller.
    template <class T, class Base>
    requires std::is_base_of_v<Base, T> Callback(T* object, void (Base::*operation)(Arguments...))
        : body(std::make_shared<Operation<Base>>(Ref<const Tracked>(object), object, operation))
    {
    }

    /// A lambda that is skipped once its owner is gone.
    template <class T, class Function>
    requires std::is_invocable_v<Function, Arguments...> Callback(T* owner, Function function)
        : body(std::make_shared<Owned<Function>>(Ref<const Tracked>(owner), std::move(function)))
    {
    }

    /// A lambda or free function without an owner.
    template <class Function>
    requires(!std::is_same_v<std::decay_t<Function>, Callback> && std::is_invocable_v<Function, Arguments...>)
        Callback(Function function)
        : body(std::make_shared<Owned<Function>>(Ref<const Tracked>(), std::move(function), true))
    {
    }

    explicit operator bool() const { return body != nullptr; }

    /// Whether calling does anything: set, and its object not gone.
    bool IsAlive() const { return body != nullptr && body->IsAlive(); }

    void operator()(Arguments... arguments) const
    {
        if (IsAlive()) {
            const auto running = body; // the call may replace this very callback
            running->Call(arguments...);
        }
    }

    bool operator==(const Callback& other) const
    {
        return body == other.body || (body != nullptr && other.body != nullptr && body->Equals(*other.body));
    }

private:
    struct Body {
        virtual ~Body() = default;
        virtual bool IsAlive() const = 0;
        virtual void Call(Arguments... arguments) = 0;
        virtual bool Equals(const Body&) const { return false; }
    };
    template <class Base> struct Operation final : Body {
        Operation(Ref<const Tracked> owner, Base* object, void (Base::*operation)(Arguments...))
            : owner(std::move(owner)),
              object(object),
              operation(operation)
        {
        }
        bool IsAlive() const override { return static_cast<bool>(owner); }
        void Call(Arguments... arguments) override { (object->*operation)(arguments...); }
        bool Equals(const Body& other) const override
        {
            const auto* same = dynamic_cast<const Operation*>(&other);
            return same != nullptr && same->owner.Identity() == owner.Identity() && same->operation == operation;
        }
        Ref<const Tracked> owner;
        Base* object; // only followed while the owner is alive
        void (Base::*operation)(Arguments...);
    };
    template <class Function> struct Owned final : Body {
        Owned(Ref<const Tracked> owner, Function function, bool free = false)
            : owner(std::move(owner)),
              function(std::move(function)),
              free(free)
        {
        }
        bool IsAlive() const override { return free || owner; }
        void Call(Arguments... arguments) override { function(arguments...); }
        bool Equals(const Body& other) const override
        {
            if constexpr (std::is_pointer_v<Function>) {
                const auto* same = dynamic_cast<const Owned*>(&other);
                return same != nullptr && same->function == function;
            } else {
                return false;
            }
        }
        Ref<const Tracked> owner;
        Function function;
        bool free;
    };

    std::shared_ptr<Body> body;
};

using Action = Callback<void()>;

/// A list of listeners. Raising calls those that listened when it began, in
/// order; one that is removed meanwhile is still called if its object lives.
/// A failure ends the raise and reaches whoever raised it: see `GuardedEvent`.
template <class... Arguments> class Event {
public:
    using Listener = Callback<void(Arguments...)>;

    void Add(Listener listener) { listeners.push_back(std::move(listener)); }
    /// Removes the last listener that equals this one.
    void Remove(const Listener& listener)
    {
        for (std::size_t i = listeners.size(); i-- > 0;) {
            if (listeners[i] == listener) {
                listeners.erase(listeners.begin() + static_cast<std::ptrdiff_t>(i));
                return;
            }
        }
    }
    void Clear() { listeners.clear(); }
    bool IsEmpty() const { return listeners.empty(); }

    void operator()(Arguments... arguments)
    {
        for (const Listener& listener : Living()) {
            listener(arguments...);
        }
    }

protected:
    /// A copy, since the list may change while they are called.
    std::vector<Listener> Living()
    {
        std::erase_if(listeners, [](const Listener& listener) { return !listener.IsAlive(); });
        return listeners;
    }

private:
    std::vector<Listener> listeners;
};

} // namespace engine
