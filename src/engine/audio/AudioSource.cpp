/*
 * Lets a component play its clip through the mixer. The source keeps the mixer's voice number and
 * works out the end time itself, so whether it plays depends on the unscaled clock and not on the
 * device.
 */
#include "engine/audio/AudioSource.h"

#include "engine/app/Clock.h"
#include "engine/audio/Mixer.h"
#include "engine/types/Type.h"

#include <algorithm>
#include <limits>

namespace engine {

void AudioSource::Describe(Type<AudioSource>& type)
{
    type.Base<Component>();
    type.Field("clip", &AudioSource::clip);
    type.Field("volume", &AudioSource::volume);
    type.Field("loops", &AudioSource::loops);
    type.Field("playsOnCreation", &AudioSource::playsOnCreation);
}

void AudioSource::OnEnable()
{
    if (playsOnCreation) {
        Play();
    }
}

void AudioSource::Play()
{
    // Comes before the check, so that a call without a clip or on an inactive source still ends
    // the old sound.
    Stop();
    if (!clip || !IsRunning()) {
        return;
    }
    // A clip of 2.5 seconds started at 10 ends at 12.5; a loop lasts until `Stop`.
    endTime = loops ? std::numeric_limits<double>::infinity() : Clock::UnscaledTime() + clip->Length();
    voice = Mixer::Play(clip->samples, volume, loops);
}

void AudioSource::Stop()
{
    // Leaves 0 behind, which the mixer ignores if this is called again.
    Mixer::Stop(std::exchange(voice, 0));
    endTime = 0;
}

bool AudioSource::IsPlaying() const
{
    return clip && Clock::UnscaledTime() < endTime;
}

void AudioSource::SetClip(Ref<Sound> sound)
{
    if (sound != clip) {
        Stop();
        clip = std::move(sound);
    }
}

void AudioSource::SetVolume(float value)
{
    volume = std::clamp(value, 0.0f, 1.0f);
    Mixer::SetVolume(voice, volume);
}

void AudioSource::SetLoops(bool value)
{
    loops = value;
}

} // namespace engine
