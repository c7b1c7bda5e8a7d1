#pragma once

#include "engine/scene/Component.h"
#include "engine/types/Callback.h"

namespace Talvo {

/// The SDK's own host of routines: they outlive every screen.
class CoroutineHelper : public engine::Component {
public:
    static void Describe(engine::Type<CoroutineHelper>& type);

    static engine::Routine StartDelayed(double seconds, engine::Action action);
    static engine::Routine StartDelayed(const engine::Seconds& wait, engine::Action action);
    static engine::Routine StartDelayedWithFrame(int frames, engine::Action action);
    static engine::Routine Begin(engine::Task<> routine);
    static void Stop(engine::Routine routine);
};

} // namespace Talvo
