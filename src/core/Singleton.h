#pragma once

#include "engine/app/App.h"

#include <memory>

namespace vistoro {

/// Base of managers that need no scene object. The one instance is made when it
/// is first asked for and lives as long as the program. Main thread only.
///
///     class EventMgr : public Singleton<EventMgr> { ... };
///     EventMgr::Instance().Raise(CoinChangeEvent());
template <class T> class Singleton {
public:
    static T& Instance()
    {
        Holder& holder = engine::PerRun<Holder>();
        if (holder.instance == nullptr) {
            holder.instance = std::make_unique<T>();
            try {
                holder.instance->Init();
            } catch (...) { // the next one who asks gets a whole one, or the failure
                holder.instance.reset();
                throw;
            }
        }
        return *holder.instance;
    }

    virtual ~Singleton() = default;

    /// Subclasses load their data here; the instance can already be reached.
    virtual void Init() { }
    /// Does nothing: `Instance().Touch()` makes sure that the instance exists.
    void Touch() { }

private:
    struct Holder {
        std::unique_ptr<T> instance;
    };
};

} // namespace vistoro
