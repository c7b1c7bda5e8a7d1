#include "widgets/StepReveal.h"

#include "engine/anim/Tween.h"
#include "engine/types/Type.h"

namespace vistoro {

void StepReveal::Describe(engine::Type<StepReveal>& type)
{
    type.Base<engine::Component>();
    type.Field("steps", &StepReveal::steps);
    type.Field("waitTime", &StepReveal::waitTime);
}

void StepReveal::OnEnable()
{
    for (const engine::Ref<engine::Object>& step : steps) {
        engine::KillTweens(step);
        step->GetTransform().SetLocalScale({ 0, 0, 0 });
    }
    revealing = StartRoutine(Reveal());
}

void StepReveal::OnDisable()
{
    revealing.Stop();
}

engine::Task<> StepReveal::Reveal()
{
    for (const engine::Ref<engine::Object>& step : steps) {
        engine::ScaleTo(step, 1, waitTime).SetEase(engine::Ease::OutBack);
        co_await engine::Seconds(waitTime);
    }
}

} // namespace vistoro
