#include "core/MusicManager.h"

#include "core/CoreEvents.h"
#include "core/EventMgr.h"
#include "core/MusicSettingManager.h"
#include "engine/app/Clock.h"
#include "engine/audio/AudioSource.h"
#include "engine/types/Type.h"
#include "sdk/TalvoSDK.h"

#include <algorithm>

namespace vistoro {

using engine::AudioSource;
using engine::Ref;
using engine::Sound;

namespace {

void Play(AudioSource& source, const Ref<Sound>& clip, bool loops, float volume)
{
    source.SetClip(clip);
    source.SetVolume(volume);
    source.SetLoops(loops);
    source.Play();
}

} // namespace

void MusicManager::Describe(engine::Type<MusicManager>& type)
{
    type.Base<ComponentSingletonBase>();
    type.Attribute(ComponentSingletonAttribute(EComponentSingletonType::ExitsInScene));
    type.Field("clips", &MusicManager::clips);
    type.Field("RTLCurve", &MusicManager::RTLCurve);
}

void MusicManager::OnCreate()
{
    ComponentSingleton::OnCreate();
    MusicSettingManager::LoadMusicSetting(*this);
    bgSource = GetObject().AddComponent<AudioSource>();
    std::generate(
        effectSources.begin(), effectSources.end(), [this] { return GetObject().AddComponent<AudioSource>(); });
}

Ref<Sound> MusicManager::FindClip(ESoundType eSoundType) const
{
    const std::string& name = GameDefine::GetSoundName(eSoundType);
    const auto clip = std::find_if(
        clips.begin(), clips.end(), [&](const Ref<Sound>& known) { return known && known->Name() == name; });
    return clip == clips.end() ? Ref<Sound>() : *clip;
}

void MusicManager::PlayBackgroundMusic(float volume, bool loops, ESoundType eSoundType)
{
    const Ref<Sound> clip = FindClip(eSoundType);
    if (!clip) {
        return;
    }
    bgSource->SetClip(clip);
    bgSource->SetVolume(volume);
    bgSource->SetLoops(loops);
    if (!isMusicMute) {
        bgSource->Play();
    }
}

void MusicManager::SetBgMute(bool isMute)
{
    if (isMute) {
        bgSource->Stop();
    } else {
        bgSource->Play();
    }
    Talvo::TalvoSDK::SetAdsMuted(isMute);
    isMusicMute = isMute;
    EventMgr::Instance().Raise(SetBgMuteEvent(isMute));
    SaveSettings();
}

void MusicManager::SetBgVolume(float volume)
{
    bgSource->SetVolume(volume);
}

void MusicManager::PlayEffectMusic(ESoundType eSoundType, bool loops, float volume)
{
    const Ref<Sound> clip = isAudioMute ? Ref<Sound>() : FindClip(eSoundType);
    if (clip && !HasJustBegun(clip)) {
        Play(*effectSources[CurEffectAudioSourceIndex], clip, loops, volume);
        effectFrames[CurEffectAudioSourceIndex] = engine::Clock::Frame();
        CurEffectAudioSourceIndex = (CurEffectAudioSourceIndex + 1) % effectSourceNum;
    }
}

bool MusicManager::HasJustBegun(const Ref<Sound>& clip) const
{
    for (std::size_t i = 0; i < effectSourceNum; ++i) {
        const AudioSource& source = *effectSources[i];
        if (effectFrames[i] == engine::Clock::Frame() && source.Clip() == clip && source.IsPlaying()) {
            return true;
        }
    }
    return false;
}

void MusicManager::StopEffectMusic(ESoundType eSoundType)
{
    const Ref<Sound> clip = isAudioMute ? Ref<Sound>() : FindClip(eSoundType);
    for (const Ref<AudioSource>& source : effectSources) {
        if (clip && source->Clip() == clip) {
            source->Stop();
        }
    }
}

void MusicManager::SetEffectMute(bool isMute)
{
    if (isMute) {
        for (const Ref<AudioSource>& source : effectSources) {
            source->Stop();
        }
    }
    isAudioMute = isMute;
    SaveSettings();
}

void MusicManager::SetVibrate(bool isMute)
{
    isVibrateMute = isMute;
    SaveSettings();
}

void MusicManager::SaveSettings() const
{
    MusicSettingManager::SaveMusicSetting(isMusicMute, isAudioMute, isVibrateMute);
}

} // namespace vistoro
