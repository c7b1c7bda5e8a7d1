#include "engine/render/PackedPixels.h"

#include "engine/types/Failure.h"

#include <zstd.h>

#include <algorithm>
#include <array>

namespace engine {

namespace {

// Mark, width and height (two bytes each, the lower one first), then the packed bytes.
constexpr std::array<std::uint8_t, 4> Mark { 'V', 'P', 'I', 'X' };
constexpr std::size_t HeaderSize = 8;

} // namespace

std::vector<std::uint8_t> PackedPixels::Pack(const Pixels& pixels)
{
    constexpr int Effort = 12; // beyond it files hardly shrink, and building takes much longer
    std::vector<std::uint8_t> file(HeaderSize + ZSTD_compressBound(pixels.rgba.size()));
    std::copy(Mark.begin(), Mark.end(), file.begin());
    const std::uint8_t size[] = { static_cast<std::uint8_t>(pixels.width), static_cast<std::uint8_t>(pixels.width >> 8),
        static_cast<std::uint8_t>(pixels.height), static_cast<std::uint8_t>(pixels.height >> 8) };
    std::copy(std::begin(size), std::end(size), file.begin() + Mark.size());
    const std::size_t length = ZSTD_compress(
        file.data() + HeaderSize, file.size() - HeaderSize, pixels.rgba.data(), pixels.rgba.size(), Effort);
    if (ZSTD_isError(length) != 0) {
        throw InvalidOperation(std::string("A picture cannot be packed: ") + ZSTD_getErrorName(length));
    }
    file.resize(HeaderSize + length);
    return file;
}

bool PackedPixels::IsPacked(std::span<const std::uint8_t> file)
{
    return file.size() > HeaderSize && std::equal(Mark.begin(), Mark.end(), file.begin());
}

Pixels PackedPixels::Unpack(std::span<const std::uint8_t> file, int largestSide)
{
    Pixels pixels { file[4] | file[5] << 8, file[6] | file[7] << 8, {} };
    const std::span<const std::uint8_t> packed = file.subspan(HeaderSize);
    const std::size_t size = static_cast<std::size_t>(pixels.width) * pixels.height * 4;
    // What the file claims is compared before any memory is reserved for it.
    if (size == 0 || pixels.width > largestSide || pixels.height > largestSide
        || ZSTD_getFrameContentSize(packed.data(), packed.size()) != size) {
        return {};
    }
    pixels.rgba.resize(size);
    if (ZSTD_decompress(pixels.rgba.data(), size, packed.data(), packed.size()) != size) {
        return {};
    }
    return pixels;
}

} // namespace engine
