#include "widgets/WaveAnimation.h"

#include "engine/anim/Tween.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/types/Type.h"

namespace vistoro {

namespace {

constexpr float WaterTime = 0.5f, EarliestFade = 0.3f, LatestFade = 1, GoneAfter = 1.2f; // seconds
constexpr float DrawnBack = -2.5f; // world units downwards, while it gets thinner

} // namespace

void WaveAnimation::Describe(engine::Type<WaveAnimation>& type)
{
    type.Base<AreaCover>();
    type.Field("spriteRenderer", &WaveAnimation::spriteRenderer);
}

void WaveAnimation::Unlock()
{
    StartRoutine(DrawBack());
}

engine::Task<> WaveAnimation::Unlock2()
{
    co_await engine::Seconds(PauseBefore);
}

engine::Task<> WaveAnimation::DrawBack()
{
    co_await WaitToOpen();
    FadeParticles(EarliestFade, LatestFade);
    engine::ColorTo(spriteRenderer, { 1, 1, 1, 0 }, WaterTime);
    engine::Transform& water = spriteRenderer->GetTransform();
    engine::MoveLocalY(water, water.LocalPosition().y + DrawnBack, WaterTime).SetEase(engine::Ease::InQuad);
    co_await engine::Seconds(GoneAfter);
    engine::Destroy(engine::Ref<engine::Object>(&GetObject()));
}

} // namespace vistoro
