#include "widgets/AppearSound.h"

#include "core/MusicManager.h"
#include "engine/async/Task.h"
#include "engine/types/Type.h"

namespace vistoro {

void AppearSound::Describe(engine::Type<AppearSound>& type)
{
    type.Base<engine::Component>();
    type.Field("sound", &AppearSound::sound);
}

void AppearSound::OnEnable()
{
    StartRoutine(Play());
}

/// Not at once: views that are made ahead are active for a moment.
engine::Task<> AppearSound::Play()
{
    co_await engine::Frames(1);
    if (const auto music = MusicManager::Instance()) {
        music->PlayEffectMusic(sound);
    }
}

} // namespace vistoro
