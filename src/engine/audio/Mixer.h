#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>

namespace engine {

/// Unpacked sound in the device's own format. Ready some time after it was asked for.
struct Samples;

/// The sound device. Opened with the first sound; without one (or without a window)
/// all of this does nothing.
class Mixer {
public:
    /// Unpacks a sound file on another thread. Null without a device.
    static std::shared_ptr<Samples> Unpack(std::span<const std::uint8_t> file, const std::string& name);

    /// The number of the new voice. It begins as soon as its samples are ready.
    static int Play(const std::shared_ptr<Samples>& samples, float volume, bool loops);
    // A voice that has ended, or number 0, is ignored.
    static void Stop(int voice);
    static void SetVolume(int voice, float volume);

    /// Holds every voice where it is, while the window is minimised.
    static void SetPaused(bool isPaused);
};

} // namespace engine
