#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

namespace engine {
class Json;
}

namespace contentpack {

/// A finished sound before it is packed: -1 to 1, one or two channels interleaved.
struct SoundSamples {
    int rate = 44100;
    int channels = 1;
    std::vector<float> data;

    std::size_t Frames() const { return data.size() / channels; }
};

/// Plays a recipe (assets/sounds/*.json; its README tells the format). Raises
/// `engine::FormatFailure` for a recipe that makes no sense.
SoundSamples CookSound(const engine::Json& recipe);

/// The same sound as an Ogg Vorbis file.
std::vector<std::uint8_t> EncodeOgg(const SoundSamples& samples);

/// What contentpack calls for each recipe: its text in, the file to ship out.
std::vector<std::uint8_t> MakeSoundFile(std::string_view recipe);

} // namespace contentpack
