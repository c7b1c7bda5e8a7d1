#include "sdk/CoroutineHelper.h"

#include "core/EngineExtensions.h"
#include "engine/types/Type.h"

namespace Talvo {

using vistoro::EngineExtensions;

void CoroutineHelper::Describe(engine::Type<CoroutineHelper>& type)
{
    type.Base<vistoro::ComponentSingletonBase>();
    type.Attribute(vistoro::ComponentSingletonAttribute(vistoro::EComponentSingletonType::CreateOnNewSceneObject));
}

engine::Routine CoroutineHelper::StartDelayed(double seconds, engine::Action action)
{
    return EngineExtensions::StartDelayed(*Instance(), seconds, std::move(action));
}

engine::Routine CoroutineHelper::StartDelayed(const engine::Seconds& wait, engine::Action action)
{
    return EngineExtensions::StartDelayed(*Instance(), wait, std::move(action));
}

engine::Routine CoroutineHelper::StartDelayedWithFrame(int frames, engine::Action action)
{
    return EngineExtensions::StartDelayed(*Instance(), frames, std::move(action));
}

engine::Routine CoroutineHelper::Begin(engine::Task<> routine)
{
    return Instance()->StartRoutine(std::move(routine));
}

void CoroutineHelper::Stop(engine::Routine routine)
{
    routine.Stop();
}

} // namespace Talvo
