/*
 * Passes the changes of a slider and a switch on to one audio source. OnStart makes both
 * connections, and from then on the callbacks do the work.
 */
#include "showcase/SoundSettings.h"

#include "engine/audio/AudioSource.h"
#include "engine/types/Type.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"

namespace showcase {

using namespace engine;

void SoundSettings::Describe(Type<SoundSettings>& type)
{
    type.Base<Component>();
    type.Field("isOn", &SoundSettings::isOn);
    type.Field("volume", &SoundSettings::volume);
    type.Field("music", &SoundSettings::music);
}

void SoundSettings::OnStart()
{
    // The slider's present value is applied by hand, because the callback added next brings only
    // later changes.
    SetVolume(volume->Value());
    volume->onChanged.Add({ this, &SoundSettings::SetVolume });
    isOn->onChanged.Add({ this, &SoundSettings::SetPlaying });
}

void SoundSettings::SetPlaying(bool isPlaying)
{
    if (isPlaying) {
        music->Play();
    } else {
        music->Stop();
    }
}

void SoundSettings::SetVolume(float value)
{
    music->SetVolume(value);
}

} // namespace showcase
