/*
 * Makes a sound asset from the bytes of a WAV or Ogg Vorbis file. The length is read from the
 * file's own headers, so it is known at once and without a sound device, while unpacking is left
 * to the mixer. A file without a usable length is logged and still becomes an asset, with length 0
 * and no samples.
 */
#include "engine/audio/Sound.h"

#include "engine/app/Log.h"
#include "engine/audio/Mixer.h"

#include <algorithm>
#include <string_view>

namespace engine {

namespace {

using Bytes = std::span<const std::uint8_t>;

/// A little-endian number; 0 beyond the end.
std::uint64_t Number(Bytes file, std::size_t place, int size)
{
    std::uint64_t number = 0;
    if (place + size <= file.size()) {
        // Goes from the last byte to the first: 44 AC 00 00 in hex gives 0xAC44, which is 44100.
        for (int i = size - 1; i >= 0; --i) {
            number = number << 8 | file[place + i];
        }
    }
    return number;
}

bool IsAt(Bytes file, std::size_t place, std::string_view mark)
{
    return place + mark.size() <= file.size() && std::equal(mark.begin(), mark.end(), file.begin() + place);
}

double LengthOfWav(Bytes file)
{
    double bytesPerSecond = 0;
    // Chunks follow the 12 bytes of the RIFF header, each with a mark and a size of 4 bytes.
    for (std::size_t place = 12; place + 8 <= file.size();) {
        const std::uint64_t size = Number(file, place + 4, 4);
        if (IsAt(file, place, "fmt ")) {
            bytesPerSecond = static_cast<double>(Number(file, place + 16, 4));
        } else if (IsAt(file, place, "data") && bytesPerSecond > 0) {
            // A size larger than what the file holds is cut to the bytes really there. 352800
            // bytes at 176400 a second make 2 seconds.
            return std::min<std::uint64_t>(size, file.size() - place - 8) / bytesPerSecond;
        }
        // Chunks of odd size are padded by a byte: size 5 moves on by 8 + 5 + 1 = 14.
        place += 8 + size + size % 2;
    }
    return 0;
}

/// The last page tells at which sample it ends, the first one how many make a second.
double LengthOfOgg(Bytes file)
{
    constexpr std::string_view PageMark = "OggS", FirstPacket = "\x01vorbis";
    constexpr std::size_t FirstPacketPlace = 28;
    const auto rate = static_cast<double>(Number(file, FirstPacketPlace + 12, 4));
    if (!IsAt(file, FirstPacketPlace, FirstPacket) || rate == 0) {
        return 0;
    }
    const auto lastPage = std::find_end(file.begin(), file.end(), PageMark.begin(), PageMark.end());
    const auto end = static_cast<std::int64_t>(Number(file, lastPage - file.begin() + 6, 8));
    // An end of 88200 at a rate of 44100 gives 2 seconds. A negative end counts as 0, which the
    // caller treats as damage.
    return std::max<std::int64_t>(end, 0) / rate;
}

} // namespace

Ref<Sound> Sound::FromFile(Bytes file, std::string name)
{
    auto sound = std::make_unique<Sound>();
    sound->length = IsAt(file, 0, "RIFF") ? LengthOfWav(file) : IsAt(file, 0, "OggS") ? LengthOfOgg(file) : 0;
    if (sound->length > 0) {
        sound->samples = Mixer::Unpack(file, name);
    } else {
        Log::Error("The sound '" + name + "' is damaged");
    }
    sound->SetName(std::move(name));
    return KeepAsset(std::move(sound));
}

} // namespace engine
