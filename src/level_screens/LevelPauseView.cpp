#include "level_screens/LevelPauseView.h"

#include "core/EventMgr.h"
#include "core/MusicManager.h"
#include "core/ViewAttribute.h"
#include "engine/types/Type.h"
#include "engine/ui/Toggle.h"
#include "services/Analytics.h"

namespace vistoro {

void LevelPauseView::Describe(engine::Type<LevelPauseView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/LevelPauseView"));
    type.Field("soundBtnToggle", &LevelPauseView::soundBtnToggle);
    type.Field("musicBtnToggle", &LevelPauseView::musicBtnToggle);
    type.Field("vibrationBtnToggle", &LevelPauseView::vibrationBtnToggle);
    type.Operation("Quit", &LevelPauseView::Quit);
}

void LevelPauseView::OnShow(const ViewDatas& datas)
{
    ViewBase::OnShow(datas);
    const engine::Ref<MusicManager> music = MusicManager::Instance();
    const auto bind = [this](const engine::Ref<engine::Toggle>& toggle, bool isMuted, auto change) {
        toggle->SetOn(!isMuted);
        toggle->onChanged.Add({ this, change });
    };
    bind(soundBtnToggle, music->isAudioMute, [music](bool isOn) {
        music->SetEffectMute(!isOn);
        Analytics::Setting("setting_sound", Analytics::ESettingSource::game_pause, isOn);
    });
    bind(musicBtnToggle, music->isMusicMute, [music](bool isOn) {
        music->SetBgMute(!isOn);
        Analytics::Setting("setting_music", Analytics::ESettingSource::game_pause, isOn);
    });
    bind(vibrationBtnToggle, music->isVibrateMute, [music](bool isOn) {
        music->SetVibrate(!isOn);
        Analytics::Setting("setting_vibration", Analytics::ESettingSource::game_pause, isOn);
    });
}

void LevelPauseView::Quit()
{
    EventMgr::Instance().Raise(GameQuitEvent());
}

} // namespace vistoro
