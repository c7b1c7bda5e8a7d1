#include "widgets/SoundSwitches.h"

#include "core/MusicManager.h"
#include "engine/types/Type.h"
#include "engine/ui/Toggle.h"

namespace vistoro {

void SoundSwitches::Describe(engine::Type<SoundSwitches>& type)
{
    type.Base<Component>();
    type.Field("music", &SoundSwitches::music);
    type.Field("sound", &SoundSwitches::sound);
    type.Field("vibration", &SoundSwitches::vibration);
}

void SoundSwitches::Init(Analytics::ESettingSource source)
{
    const engine::Ref<MusicManager> manager = MusicManager::Instance();
    const auto bind = [&](const engine::Ref<engine::Toggle>& toggle, bool isMuted, const char* event,
                          void (MusicManager::*mute)(bool)) {
        toggle->SetOn(!isMuted);
        toggle->onChanged.Add({ this, [manager, source, event, mute](bool isOn) {
                                   ((*manager).*mute)(!isOn);
                                   Analytics::Setting(event, source, isOn);
                               } });
    };
    bind(music, manager->isMusicMute, "setting_music", &MusicManager::SetBgMute);
    bind(sound, manager->isAudioMute, "setting_sound", &MusicManager::SetEffectMute);
    bind(vibration, manager->isVibrateMute, "setting_vibration", &MusicManager::SetVibrate);
}

} // namespace vistoro
