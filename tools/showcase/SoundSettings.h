#pragma once

#include "engine/scene/Component.h"

namespace engine {
class AudioSource;
class Slider;
class Toggle;
} // namespace engine

namespace showcase {

/// Connects a switch and a slider with the music.
class SoundSettings : public engine::Component {
public:
    static void Describe(engine::Type<SoundSettings>& type);

    void OnStart() override;

private:
    void SetPlaying(bool isPlaying);
    void SetVolume(float volume);

    engine::Ref<engine::Toggle> isOn;
    engine::Ref<engine::Slider> volume;
    engine::Ref<engine::AudioSource> music;
};

} // namespace showcase
