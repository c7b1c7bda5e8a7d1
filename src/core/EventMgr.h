#pragma once

#include "core/GameEvent.h"
#include "core/Singleton.h"
#include "engine/types/Callback.h"

#include <map>
#include <typeindex>

namespace vistoro {

/// The event bus: features tell each other what happened without knowing each
/// other. Raising calls every handler of exactly that event class, in the order
/// of registration, before it returns. A handler whose object is gone is dropped.
///
///     EventMgr::Instance().AddListener<ViewChange>({ this, &HomeView::OnViewChange });
///     EventMgr::Instance().RemoveListener<ViewChange>({ this, &HomeView::OnViewChange });
///
/// A handler that fails ends that raise: those after it are not called.
class EventMgr : public Singleton<EventMgr> {
public:
    template <class E> using EventDelegate = engine::Callback<void(const E&)>;

    /// Registering an equal handler again does nothing. With `igoreExist` the new
    /// one takes the place of all handlers of the class.
    template <class E> void AddListener(EventDelegate<E> handler, bool igoreExist = false)
    {
        auto& chain = delegates[typeid(E)];
        if (chain == nullptr) {
            chain = std::make_unique<ChainOf<E>>();
        }
        auto& handlers = static_cast<ChainOf<E>&>(*chain).handlers;
        if (std::find(handlers.begin(), handlers.end(), handler) == handlers.end()) {
            if (igoreExist) {
                handlers.clear();
            }
            handlers.push_back(std::move(handler));
        }
    }

    template <class E> void RemoveListener(const EventDelegate<E>& handler)
    {
        if (const auto chain = delegates.find(typeid(E)); chain != delegates.end()) {
            std::erase(static_cast<ChainOf<E>&>(*chain->second).handlers, handler);
        }
    }

    /// Tells the handlers of `E`, the class named at the call. A plain `GameEvent`
    /// goes to the handlers of what it really is.
    template <class E> void Raise(const E& event)
    {
        Deliver(std::is_same_v<E, GameEvent> ? std::type_index(typeid(event)) : std::type_index(typeid(E)), event);
    }

    void Clear() { delegates.clear(); }

private:
    struct Chain {
        virtual ~Chain() = default;
        virtual void Call(const GameEvent& event) = 0;
    };
    template <class E> struct ChainOf final : Chain {
        void Call(const GameEvent& event) override
        {
            std::erase_if(handlers, [](const EventDelegate<E>& handler) { return !handler.IsAlive(); });
            const auto called = handlers; // changes count from the next raise on
            for (const EventDelegate<E>& handler : called) {
                handler(static_cast<const E&>(event));
            }
        }
        std::vector<EventDelegate<E>> handlers;
    };

    void Deliver(std::type_index eventClass, const GameEvent& event);

    std::map<std::type_index, std::unique_ptr<Chain>> delegates;
};

} // namespace vistoro
