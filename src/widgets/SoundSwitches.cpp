#include "widgets/SoundSwitches.h"

#include "core/MusicManager.h"
#include "engine/types/Type.h"
#include "engine/ui/Toggle.h"
#include "services/Analytics.h"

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
    const auto bind = [&](const engine::Ref<engine::Toggle>& toggle, bool isMuted,
                          void (*tell)(Analytics::ESettingSource, bool), void (MusicManager::*mute)(bool)) {
        toggle->SetOn(!isMuted);
        toggle->onChanged.Add({ this, [manager, source, tell, mute](bool isOn) {
                                   ((*manager).*mute)(!isOn);
                                   manager->PlayEffectMusic(ESoundType::ButtonClick); // heard when sounds come back
                                   tell(source, isOn);
                               } });
    };
    bind(music, manager->isMusicMute, &Analytics::SettingMusic, &MusicManager::SetBgMute);
    bind(sound, manager->isAudioMute, &Analytics::SettingSound, &MusicManager::SetEffectMute);
    bind(vibration, manager->isVibrateMute, &Analytics::SettingVibration, &MusicManager::SetVibrate);
}

} // namespace vistoro
