#include "widgets/BalloonEffect.h"

#include "core/CoroutineTools.h"
#include "engine/app/App.h"
#include "engine/render/ParticleEmitter.h"
#include "engine/scene/Template.h"
#include "engine/types/Type.h"

namespace vistoro {

using engine::Ref;

namespace {

constexpr double BurstTime = 4; // seconds until the last shred is gone

struct Bursts {
    Ref<engine::Template> source;
    std::vector<Ref<BalloonEffect>> usableBalloonEffects; // some may have gone with their level
};

} // namespace

void BalloonEffect::Describe(engine::Type<BalloonEffect>& type)
{
    type.Base<Component>();
    type.Field("particleSystem1", &BalloonEffect::particleSystem1);
    type.Field("particleSystem2", &BalloonEffect::particleSystem2);
    type.Field("particleSystem3", &BalloonEffect::particleSystem3);
    type.Field("particleSystem4", &BalloonEffect::particleSystem4);
}

void BalloonEffect::SetTemplate(const Ref<engine::Template>& source)
{
    engine::PerRun<Bursts>().source = source;
}

void BalloonEffect::ShowEffect(const engine::Vector3& pos, const engine::Color& color)
{
    const Ref<BalloonEffect> idle = TakeIdle();
    const Ref<BalloonEffect> burst
        = idle ? idle : engine::Instantiate(engine::PerRun<Bursts>().source)->GetComponent<BalloonEffect>();
    burst->GetTransform().SetPosition(pos);
    for (const auto& emitter :
        { burst->particleSystem1, burst->particleSystem2, burst->particleSystem3, burst->particleSystem4 }) {
        emitter->startColor = color;
    }
    burst->GetObject().SetActive(true);
    CoroutineTools::Instance()->StartRoutine(ReturnLater(burst));
}

Ref<BalloonEffect> BalloonEffect::TakeIdle()
{
    auto& idle = engine::PerRun<Bursts>().usableBalloonEffects;
    std::erase_if(idle, [](const Ref<BalloonEffect>& burst) { return !burst; });
    if (idle.empty()) {
        return {};
    }
    const Ref<BalloonEffect> first = idle.front();
    idle.erase(idle.begin());
    return first;
}

engine::Task<> BalloonEffect::ReturnLater(Ref<BalloonEffect> burst)
{
    co_await engine::Seconds(BurstTime);
    if (burst) {
        burst->GetObject().SetActive(false);
        engine::PerRun<Bursts>().usableBalloonEffects.push_back(burst);
    }
}

} // namespace vistoro
