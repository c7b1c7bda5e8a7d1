#include "widgets/AnimationVanish.h"

#include "engine/anim/Tween.h"
#include "engine/render/ParticleEmitter.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/types/Type.h"

#include <algorithm>

namespace vistoro {

namespace {

constexpr float FirstAlpha = 1.5f; // so the clouds stay whole for the first third of the time
constexpr float EarliestFade = 0.25f, LatestFade = 0.6f, LastPause = 0.3f; // seconds
constexpr engine::Vector2 PartTo { 3, 1.3f }; // times as far from the middle: they part like a curtain

} // namespace

void AnimationVanish::Describe(engine::Type<AnimationVanish>& type)
{
    type.Base<AreaCover>();
    type.Field("bgFailTime", &AnimationVanish::bgFailTime);
}

void AnimationVanish::OnStart()
{
    _particleSystem = GetObject().FindComponents<engine::ParticleEmitter>();
    _spriteRenderer = GetObject().FindComponents<engine::SpriteRenderer>();
}

void AnimationVanish::Fail()
{
    StartRoutine(Vanish());
}

engine::Task<> AnimationVanish::Vanish()
{
    co_await WaitToOpen();
    const auto fade = [this](float alpha) {
        for (const auto& sprite : _spriteRenderer) {
            sprite->SetAlpha(std::min(alpha, 1.0f));
        }
    };
    engine::Animate([] { return FirstAlpha; }, fade, 0, bgFailTime).SetTarget(this);
    Part();
    FadeParticles(EarliestFade, LatestFade);
    co_await engine::Seconds(bgFailTime + LastPause);
    engine::Destroy(engine::Ref<engine::Object>(&GetObject()));
}

/// The single clouds leave the middle; the closed cover behind them only fades.
void AnimationVanish::Part()
{
    for (const engine::Ref<engine::Object>& cloud : GetObject().Children()) {
        const engine::Vector3 place = cloud->GetTransform().LocalPosition();
        engine::MoveLocal(cloud, { place.x * PartTo.x, place.y * PartTo.y, place.z }, bgFailTime)
            .SetEase(engine::Ease::InOutSine);
    }
}

} // namespace vistoro
