#pragma once

#include "engine/assets/Asset.h"

#include <cstdint>
#include <span>

namespace engine {

struct Samples;

/// A sound that sources can play. It is ready at once: its samples are unpacked on
/// another thread, so that a minute of music costs the frame nothing.
class Sound : public Asset {
public:
    /// A WAV or Ogg Vorbis file. Never fails: a damaged one costs an error line that
    /// names it and gives a sound of length 0.
    static Ref<Sound> FromFile(std::span<const std::uint8_t> file, std::string name);

    double Length() const { return length; } ///< seconds

private:
    friend class AudioSource;
    double length = 0;
    std::shared_ptr<Samples> samples;
};

} // namespace engine
