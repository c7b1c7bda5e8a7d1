#pragma once

#include "engine/app/App.h"
#include "engine/types/Callback.h"

namespace engine {

/// An event for listeners of somebody else's. A fault in one of them is logged, and costs neither the
/// others nor whoever raises it anything.
template <class... Arguments> class GuardedEvent : Event<Arguments...> {
    using Base = Event<Arguments...>;

public:
    using Base::Add;
    using Base::Remove;
    using typename Base::Listener;

    void operator()(Arguments... arguments)
    {
        for (const Listener& listener : Base::Living()) {
            App::Guard([&] { listener(arguments...); });
        }
    }
};

} // namespace engine
