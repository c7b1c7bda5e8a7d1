#include "sdk/CoroutineHelper.h"

#include "engine/app/App.h"
#include "engine/types/Type.h"

namespace Talvo {

namespace {

struct Host {
    engine::Ref<CoroutineHelper> helper;
};

} // namespace

void CoroutineHelper::Describe(engine::Type<CoroutineHelper>& type)
{
    type.Base<engine::Component>();
}

engine::Routine CoroutineHelper::StartDelayed(double seconds, engine::Action action)
{
    return StartDelayed(engine::Seconds(seconds), std::move(action));
}

engine::Routine CoroutineHelper::StartDelayed(const engine::Seconds& wait, engine::Action action)
{
    return Begin(engine::CallAfter(wait, std::move(action)));
}

engine::Routine CoroutineHelper::StartDelayedWithFrame(int frames, engine::Action action)
{
    return Begin(engine::CallAfter(engine::Frames(frames), std::move(action)));
}

engine::Routine CoroutineHelper::Begin(engine::Task<> routine)
{
    engine::Ref<CoroutineHelper>& helper = engine::PerRun<Host>().helper;
    if (!helper) {
        const engine::Ref<engine::Object> object = engine::Object::Create("CoroutineHelper");
        object->KeepAlive();
        helper = object->AddComponent<CoroutineHelper>();
    }
    return helper->StartRoutine(std::move(routine));
}

void CoroutineHelper::Stop(engine::Routine routine)
{
    routine.Stop();
}

} // namespace Talvo
