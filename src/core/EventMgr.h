#pragma once

#include "core/GameEvent.h"
#include "core/Singleton.h"
#include "engine/types/Callback.h"

#include <any>
#include <functional>
#include <map>
#include <typeindex>
#include <vector>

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

    /// Registering an equal handler again does nothing. With `igoreExist` it takes
    /// the place of all handlers of the class.
    template <class E> void AddListener(EventDelegate<E> handler, bool igoreExist = false)
    {
        std::vector<Wrapper>& chain = delegates[typeid(E)];
        if (igoreExist) {
            chain.clear();
        }
        const auto known = [&](const Wrapper& wrapper) {
            return std::any_cast<const EventDelegate<E>&>(wrapper.handler) == handler;
        };
        if (std::none_of(chain.begin(), chain.end(), known)) {
            chain.push_back({ handler, [handler](const GameEvent& event) { handler(static_cast<const E&>(event)); },
                [handler] { return handler.IsAlive(); } });
        }
    }

    template <class E> void RemoveListener(const EventDelegate<E>& handler)
    {
        if (const auto chain = delegates.find(typeid(E)); chain != delegates.end()) {
            std::erase_if(chain->second, [&](const Wrapper& wrapper) {
                return std::any_cast<const EventDelegate<E>&>(wrapper.handler) == handler;
            });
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
    struct Wrapper {
        std::any handler; // the `EventDelegate` as registered, to find it again
        std::function<void(const GameEvent&)> call;
        std::function<bool()> isAlive;
    };

    void Deliver(std::type_index eventClass, const GameEvent& event);

    std::map<std::type_index, std::vector<Wrapper>> delegates;
};

} // namespace vistoro
