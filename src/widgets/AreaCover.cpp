#include "widgets/AreaCover.h"

#include "core/MusicManager.h"
#include "engine/anim/Tween.h"
#include "engine/app/Random.h"
#include "engine/render/Look.h"
#include "engine/render/ParticleEmitter.h"
#include "engine/types/Type.h"

namespace vistoro {

void AreaCover::Describe(engine::Type<AreaCover>& type)
{
    type.Base<Component>();
    type.Field("_particleSystem", &AreaCover::_particleSystem);
    type.Field("startFailTime", &AreaCover::startFailTime);
    type.Field("otherFailTime", &AreaCover::otherFailTime);
}

engine::Task<> AreaCover::WaitToOpen() const
{
    co_await engine::Seconds(PauseBefore);
    if (const auto music = MusicManager::Instance()) {
        music->PlayEffectMusic(ESoundType::area_opens);
    }
}

void AreaCover::FadeParticles(float earliest, float latest)
{
    for (const auto& emitter : _particleSystem) {
        if (emitter) {
            emitter->SetLook(engine::Look::Create("FadingParticles")); // its own: a shared one would fade them all
            engine::ChangeLook(emitter->GetLook(), "_A", 0, otherFailTime)
                .SetDelay(startFailTime + engine::Random::Decimal(earliest, latest));
        }
    }
}

} // namespace vistoro
