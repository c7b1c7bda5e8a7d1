#include "engine/render/Texture.h"

#include "engine/app/Log.h"
#include "engine/render/PackedPixels.h"

#include <SDL_image.h>

#include <algorithm>
#include <memory>
#include <mutex>

namespace engine {

namespace {

constexpr int LargestSide = 8192;

using File = std::span<const std::uint8_t>;
using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

struct ImageSize {
    int width = 0, height = 0;
    bool isWhole = false; // the file has its end
};

int ReadBigEndian(File file, std::size_t at, int bytes)
{
    int value = 0;
    for (int i = 0; i < bytes; ++i) {
        value = value << 8 | file[at + i];
    }
    return value;
}

bool StartsWith(File file, std::initializer_list<std::uint8_t> mark)
{
    return file.size() >= mark.size() && std::equal(mark.begin(), mark.end(), file.begin());
}

bool HasMark(File file, std::uint8_t mark)
{
    for (std::size_t at = file.size(); at >= 2; --at) {
        if (file[at - 2] == 0xff && file[at - 1] == mark) {
            return true;
        }
    }
    return false;
}

/// Walks over a JPEG's segments up to its picture data. A file cut off in the
/// middle has no end mark; the library would fill the rest with grey.
ImageSize MeasureJpeg(File file)
{
    constexpr int StartOfData = 0xda, EndOfImage = 0xd9, HuffmanTable = 0xc4, Extension = 0xc8, ArithmeticTable = 0xcc;
    ImageSize size;
    for (std::size_t at = 2; at + 9 < file.size() && file[at] == 0xff;) {
        const int mark = file[at + 1];
        if (mark == 0xff) { // a fill byte
            ++at;
            continue;
        }
        if (mark >= 0xc0 && mark <= 0xcf && mark != HuffmanTable && mark != Extension && mark != ArithmeticTable) {
            size.height = ReadBigEndian(file, at + 5, 2);
            size.width = ReadBigEndian(file, at + 7, 2);
        }
        at += 2 + ReadBigEndian(file, at + 2, 2);
        if (mark == StartOfData && at < file.size()) {
            size.isWhole = HasMark(file.subspan(at), EndOfImage);
            break;
        }
    }
    return size;
}

/// The size that the file claims, read before the library reserves memory for it.
ImageSize Measure(File file)
{
    if (PackedPixels::IsPacked(file)) {
        return { file[4] | file[5] << 8, file[6] | file[7] << 8, true };
    }
    if (StartsWith(file, { 0x89, 'P', 'N', 'G', '\r', '\n', 0x1a, '\n' }) && file.size() > 24) {
        return { ReadBigEndian(file, 16, 4), ReadBigEndian(file, 20, 4), true };
    }
    if (StartsWith(file, { 0xff, 0xd8 })) {
        return MeasureJpeg(file);
    }
    return {};
}

Surface ToSurface(const Pixels& pixels)
{
    // The library only reads from it.
    void* bytes = const_cast<std::uint8_t*>(pixels.rgba.data());
    return { SDL_CreateRGBSurfaceWithFormatFrom(
                 bytes, pixels.width, pixels.height, 32, pixels.width * 4, SDL_PIXELFORMAT_RGBA32),
        SDL_FreeSurface };
}

/// A library file that is written into memory.
class MemoryFile {
public:
    MemoryFile()
    {
        stream.hidden.unknown.data1 = &bytes;
        stream.write = [](SDL_RWops* self, const void* data, std::size_t size, std::size_t count) {
            auto& all = *static_cast<std::vector<std::uint8_t>*>(self->hidden.unknown.data1);
            const auto* start = static_cast<const std::uint8_t*>(data);
            all.insert(all.end(), start, start + size * count);
            return count;
        };
        stream.size = [](SDL_RWops*) -> Sint64 { return -1; };
        stream.seek = [](SDL_RWops*, Sint64, int) -> Sint64 { return -1; };
        stream.read = [](SDL_RWops*, void*, std::size_t, std::size_t) -> std::size_t { return 0; };
        stream.close = [](SDL_RWops*) { return 0; };
    }

    SDL_RWops stream {};
    std::vector<std::uint8_t> bytes;
};

} // namespace

Pixels Pixels::Decode(std::span<const std::uint8_t> file, std::string_view source)
{
    const auto fail = [&](const std::string& reason) {
        Log::Error("The image '" + std::string(source) + "' cannot be read: " + reason);
        return Pixels();
    };
    if (PackedPixels::IsPacked(file)) {
        Pixels pixels = PackedPixels::Unpack(file, LargestSide);
        return pixels.IsEmpty() ? fail("it is damaged or too large") : pixels;
    }
    static std::once_flag areDecodersLoaded;
    std::call_once(areDecodersLoaded, [] { IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG); });

    const ImageSize size = Measure(file);
    if (size.width <= 0 || size.height <= 0 || !size.isWhole) {
        return fail("it is no whole PNG or JPEG file");
    }
    if (size.width > LargestSide || size.height > LargestSide) {
        return fail("it is larger than " + std::to_string(LargestSide) + " pixels a side");
    }
    SDL_RWops* stream = SDL_RWFromConstMem(file.data(), static_cast<int>(file.size()));
    const Surface loaded(IMG_Load_RW(stream, 1), SDL_FreeSurface);
    const Surface converted(
        loaded == nullptr ? nullptr : SDL_ConvertSurfaceFormat(loaded.get(), SDL_PIXELFORMAT_RGBA32, 0),
        SDL_FreeSurface);
    if (converted == nullptr) {
        return fail(SDL_GetError());
    }
    Pixels pixels { converted->w, converted->h, {} };
    pixels.rgba.reserve(static_cast<std::size_t>(pixels.width) * pixels.height * 4);
    for (int row = 0; row < pixels.height; ++row) {
        const auto* start = static_cast<const std::uint8_t*>(converted->pixels) + row * converted->pitch;
        pixels.rgba.insert(pixels.rgba.end(), start, start + pixels.width * 4);
    }
    return pixels;
}

std::int64_t Pixels::CountIn(std::span<const std::uint8_t> file)
{
    const ImageSize size = Measure(file);
    return std::int64_t { std::max(size.width, 0) } * std::max(size.height, 0);
}

std::vector<std::uint8_t> Pixels::EncodePng() const
{
    MemoryFile file;
    if (!IsEmpty()) {
        IMG_SavePNG_RW(ToSurface(*this).get(), &file.stream, 0);
    }
    return std::move(file.bytes);
}

std::vector<std::uint8_t> Pixels::EncodeJpeg(int quality) const
{
    MemoryFile file;
    if (!IsEmpty()) {
        IMG_SaveJPG_RW(ToSurface(*this).get(), &file.stream, 0, quality);
    }
    return std::move(file.bytes);
}

} // namespace engine
