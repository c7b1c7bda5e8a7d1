#pragma once

#include "engine/audio/Sound.h"
#include "engine/scene/Component.h"

namespace engine {

/// Plays one sound at a time. It falls silent when it is disabled or its object is
/// deactivated or destroyed. Without a sound device everything but the sound itself
/// is the same, in the same time.
class AudioSource : public Component {
public:
    static void Describe(Type<AudioSource>& type);

    /// From the beginning; a sound that still plays is cut. Nothing on an inactive source.
    void Play();
    void Stop();
    bool IsPlaying() const;

    const Ref<Sound>& Clip() const { return clip; }
    void SetClip(Ref<Sound> sound); ///< another one ends what plays, and waits for `Play`
    float Volume() const { return volume; }
    void SetVolume(float value); ///< 0 to 1
    bool Loops() const { return loops; }
    void SetLoops(bool value); ///< for the next `Play`

    void OnEnable() override;
    void OnDisable() override { Stop(); }

private:
    Ref<Sound> clip;
    float volume = 1;
    bool loops = false;
    bool playsOnCreation = false; ///< and whenever it is enabled again

    int voice = 0; ///< the mixer's number for what plays; 0: none
    double endTime = 0; ///< on the unscaled clock
};

} // namespace engine
