#include "engine/render/DevicePixels.h"

#include <algorithm>

namespace engine {

namespace {

bool IsOpaque(const Pixels& pixels)
{
    std::uint8_t all = 255;
    for (std::size_t i = 3; i < pixels.rgba.size(); i += 4) {
        all &= pixels.rgba[i];
    }
    return all == 255;
}

/// Which two neighbours in a longer row make one place of a row half as long, and how much
/// the second counts, of 256. In an odd row each place takes a little more than two, so
/// that the picture keeps its place.
struct Mix {
    std::size_t first, second;
    std::uint16_t weight;
};

/// The neighbours lie `step` bytes apart.
std::vector<Mix> MixesFor(int length, int longer, std::int64_t step)
{
    std::vector<Mix> mixes;
    for (int i = 0; i < length; ++i) {
        const std::int64_t place = (std::int64_t { 2 * i + 1 } * longer * 128 / length) - 128; // of 256 a pixel
        const std::int64_t first = place / 256, second = std::min<std::int64_t>(first + 1, longer - 1);
        mixes.push_back({ static_cast<std::size_t>(first * step), static_cast<std::size_t>(second * step),
            static_cast<std::uint16_t>(place % 256) });
    }
    return mixes;
}

Pixels Half(const Pixels& larger)
{
    Pixels half { std::max(larger.width / 2, 1), std::max(larger.height / 2, 1), {} };
    half.rgba.resize(static_cast<std::size_t>(half.width) * half.height * 4);
    const std::vector<Mix> columns = MixesFor(half.width, larger.width, 4),
                           rows = MixesFor(half.height, larger.height, std::int64_t { larger.width } * 4);
    std::uint8_t* out = half.rgba.data();
    std::vector<std::uint16_t> mixed(
        static_cast<std::size_t>(larger.width) * 4); // two rows in one, 256 times as bright
    for (const Mix& row : rows) {
        const std::uint8_t* upper = &larger.rgba[row.first];
        const std::uint8_t* lower = &larger.rgba[row.second];
        const std::uint16_t lowerWeight = row.weight, upperWeight = static_cast<std::uint16_t>(256 - lowerWeight);
        for (std::size_t i = 0; i < mixed.size(); ++i) {
            mixed[i] = static_cast<std::uint16_t>(upper[i] * upperWeight + lower[i] * lowerWeight);
        }
        for (const Mix& column : columns) {
            const std::uint16_t *left = &mixed[column.first], *right = &mixed[column.second];
            for (int i = 0; i < 4; ++i) {
                out[i] = static_cast<std::uint8_t>(
                    (left[i] * (256 - column.weight) + right[i] * column.weight + (1u << 15)) >> 16);
            }
            out += 4;
        }
    }
    return half;
}

} // namespace

DevicePixels::DevicePixels(Pixels picture, int finest) : width(picture.width), height(picture.height)
{
    if (picture.IsEmpty()) {
        return;
    }
    MultiplyByAlpha(picture);
    levels.reserve(MostLevels);
    levels.push_back(std::move(picture));
    while (levels.size() < MostLevels && (levels.back().width > 1 || levels.back().height > 1)) {
        levels.push_back(Half(levels.back()));
    }
    this->finest = std::min(finest, static_cast<int>(levels.size()) - 1);
    levels.erase(levels.begin(), levels.begin() + this->finest);
}

DevicePixels DevicePixels::Alone(Pixels picture)
{
    DevicePixels alone;
    alone.width = picture.width;
    alone.height = picture.height;
    alone.levels.push_back(std::move(picture));
    return alone;
}

void DevicePixels::MultiplyByAlpha(Pixels& pixels)
{
    if (IsOpaque(pixels)) {
        return;
    }
    // Written so that the compiler handles many pixels at once: x / 255 is (x + 128) * 257 >> 16, rounded.
    const std::size_t count = pixels.rgba.size() / 4;
    std::uint8_t* rgba = pixels.rgba.data();
    for (std::size_t i = 0; i < count; ++i) {
        std::uint8_t* pixel = rgba + i * 4;
        const std::uint32_t alpha = pixel[3];
        pixel[0] = static_cast<std::uint8_t>((pixel[0] * alpha + 128) * 257 >> 16);
        pixel[1] = static_cast<std::uint8_t>((pixel[1] * alpha + 128) * 257 >> 16);
        pixel[2] = static_cast<std::uint8_t>((pixel[2] * alpha + 128) * 257 >> 16);
    }
}

} // namespace engine
