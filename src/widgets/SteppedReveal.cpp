#include "widgets/SteppedReveal.h"

#include "engine/anim/Tween.h"
#include "engine/types/Type.h"
#include "engine/ui/CanvasGroup.h"

namespace vistoro {

using engine::CanvasGroup;
using engine::Ref;

void SteppedReveal::Describe(engine::Type<SteppedReveal>& type)
{
    type.Base<engine::Component>();
    type.Field("parts", &SteppedReveal::parts);
    type.Field("waitTime", &SteppedReveal::waitTime);
}

void SteppedReveal::OnEnable()
{
    for (const Ref<CanvasGroup>& part : parts) {
        part->SetAlpha(0);
        part->GetTransform().SetLocalScale({ 0, 0, 1 });
    }
    StartRoutine(Reveal());
}

void SteppedReveal::OnDisable()
{
    for (const Ref<CanvasGroup>& part : parts) {
        if (part) {
            engine::KillTweens(part);
            engine::KillTweens(part->GetTransform());
        }
    }
}

engine::Task<> SteppedReveal::Reveal()
{
    for (std::size_t i = 0; i < parts.size(); ++i) {
        engine::FadeTo(parts[i], 1, waitTime);
        engine::ScaleTo(parts[i]->GetTransform(), 1, waitTime).SetEase(engine::Ease::OutBack);
        co_await engine::Seconds(waitTime);
    }
}

} // namespace vistoro
