#include "widgets/DiffusionEffect.h"

#include "engine/anim/Tween.h"
#include "engine/app/Clock.h"
#include "engine/scene/Template.h"
#include "engine/types/Type.h"
#include "engine/ui/Image.h"

namespace vistoro {

void DiffusionEffect::Describe(engine::Type<DiffusionEffect>& type)
{
    type.Base<Component>();
    type.Field("carat", &DiffusionEffect::carat);
    type.Field("father", &DiffusionEffect::father);
    type.Field("caratTime", &DiffusionEffect::caratTime);
}

void DiffusionEffect::OnUpdate()
{
    if (!attention.Lasts()) {
        return;
    }
    time += engine::Clock::Step();
    if (time > caratTime) {
        time = 0;
        MakeRing();
    }
}

void DiffusionEffect::MakeRing()
{
    constexpr float LifeTime = 1.5f, EndScale = 1.45f;
    const engine::Ref<engine::Object> ring = engine::Instantiate(carat, father);
    ring->MoveToBack();
    engine::ScaleTo(ring, EndScale, LifeTime);
    engine::FadeTo(ring->FindComponent<engine::Image>(), 0, LifeTime).OnComplete([ring] { engine::Destroy(ring); });
}

} // namespace vistoro
