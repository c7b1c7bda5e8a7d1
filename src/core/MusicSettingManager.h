#pragma once

namespace engine {
template <class T> class Type;
}

namespace vistoro {

class MusicManager;

/// What the player has muted, as it is stored.
struct MusicSettingData {
    static void Describe(engine::Type<MusicSettingData>& type);

    bool IsMusicMute = false;
    bool IsAudioMute = false;
    bool IsVibrate = false; ///< despite its name: true means *no* vibration
};

/// Keeps the player's sound settings in a small file.
class MusicSettingManager {
public:
    /// A file that can't be read counts as nothing muted, and stays as it is.
    static void LoadMusicSetting(MusicManager& music);
    static void SaveMusicSetting(bool isMusicMute, bool isAudioMute, bool isVibrateMute);
};

} // namespace vistoro
