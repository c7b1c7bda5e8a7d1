#pragma once

#include "core/ComponentSingleton.h"
#include "core/GameDefine.h"
#include "engine/types/Curve.h"

#include <array>
#include <cstdint>

namespace engine {
class AudioSource;
class Sound;
} // namespace engine

namespace vistoro {

/// Plays the music and all sound effects, and knows what the player has muted.
///
///     MusicManager::Instance()->PlayEffectMusic(ESoundType::ButtonClick);
class MusicManager : public ComponentSingleton<MusicManager> {
public:
    static void Describe(engine::Type<MusicManager>& type);

    static constexpr float EffectVolume = 0.6f;

    void PlayBackgroundMusic(float volume, bool loops, ESoundType eSoundType);
    void SetBgMute(bool isMute); ///< unmuted, the music begins anew
    void SetBgVolume(float volume);

    /// At most five at once: the next one cuts the oldest. Twice in a frame is once: it would only be louder.
    void PlayEffectMusic(ESoundType eSoundType, bool loops = false, float volume = EffectVolume);
    void StopEffectMusic(ESoundType eSoundType);
    void SetEffectMute(bool isMute);
    void SetVibrate(bool isMute); ///< true: no vibration

    bool isMusicMute = false;
    bool isAudioMute = false;
    bool isVibrateMute = false;

    /// How views and banners ease in from the right.
    const engine::Curve& GetRTLCurve() const { return RTLCurve; }

    void OnCreate() override;

private:
    static constexpr std::size_t effectSourceNum = 5;

    engine::Ref<engine::Sound> FindClip(ESoundType eSoundType) const;
    bool HasJustBegun(const engine::Ref<engine::Sound>& clip) const; ///< in this frame
    void SaveSettings() const;

    std::vector<engine::Ref<engine::Sound>> clips; // every sound of the game, found by name
    engine::Curve RTLCurve;
    engine::Ref<engine::AudioSource> bgSource;
    std::array<engine::Ref<engine::AudioSource>, effectSourceNum> effectSources;
    std::size_t CurEffectAudioSourceIndex = 0; // plays the next effect
    std::array<std::int64_t, effectSourceNum> effectFrames {}; // in which they began
};

} // namespace vistoro
