#include "engine/console/OverlayFont.h"

#include "engine/app/Log.h"
#include "engine/storage/Files.h"

#include <imgui.h>

namespace engine {

namespace {

/// The desktop's fonts: first the one for most letters, then the one for the rest.
constexpr const char* FontFiles[] = { "/usr/share/fonts/truetype/noto/NotoSans-Regular.ttf",
    "/usr/share/fonts/truetype/droid/DroidSansFallbackFull.ttf" };

} // namespace

OverlayFont::OverlayFont()
{
    for (const char* path : FontFiles) {
        if (Files::Exists(path)) {
            files.push_back(Files::ReadText(path));
        } else {
            Log::Warning("The font '" + std::string(path) + "' is not installed; some letters will be missing");
        }
    }
    for (unsigned letter = ' '; letter < 0x180; ++letter) {
        letters.insert(letter);
    }
}

OverlayFont::~OverlayFont()
{
    if (texture) {
        DestroyAsset(texture);
    }
}

void OverlayFont::Need(std::string_view text)
{
    const char* end = text.data() + text.size();
    for (const char* place = text.data(); place < end;) {
        const auto first = static_cast<unsigned char>(*place);
        const int size = first < 0x80 ? 1 : first < 0xE0 ? 2 : first < 0xF0 ? 3 : 4;
        unsigned letter = size == 1 ? first : first & (0x7FU >> size);
        for (int i = 1; i < size && place + i < end; ++i) {
            letter = letter << 6 | (static_cast<unsigned char>(place[i]) & 0x3FU);
        }
        place += size;
        if (letter >= ' ' && letter < 0x10000) { // the library's letters have 16 bits
            isMissingLetters |= letters.insert(letter).second;
        }
    }
}

void OverlayFont::Update(ImFontAtlas& atlas, float newHeight)
{
    if (!isMissingLetters && height == newHeight) {
        return;
    }
    isMissingLetters = false;
    height = newHeight;
    ranges.clear();
    for (const unsigned letter : letters) {
        if (!ranges.empty() && ranges.back() + 1U == letter) {
            ranges.back() = static_cast<unsigned short>(letter);
        } else {
            ranges.insert(ranges.end(), 2, static_cast<unsigned short>(letter));
        }
    }
    ranges.push_back(0);

    atlas.Clear();
    ImFontConfig config;
    config.FontDataOwnedByAtlas = false;
    config.OversampleH = 1;
#if IMGUI_VERSION_NUM >= 19200
    config.Flags = ImFontFlags_LockBakedSizes; // other sizes scale these letters: the texture is made only here
#endif
    for (std::string& file : files) {
        atlas.AddFontFromMemoryTTF(file.data(), static_cast<int>(file.size()), height, &config, ranges.data());
        config.MergeMode = true;
    }
    if (files.empty()) {
        atlas.AddFontDefault();
    }
    unsigned char* rgba = nullptr;
    Pixels pixels;
    atlas.GetTexDataAsRGBA32(&rgba, &pixels.width, &pixels.height);
    pixels.rgba.assign(rgba, rgba + static_cast<std::size_t>(pixels.width) * pixels.height * 4);
    if (texture) {
        DestroyAsset(texture);
    }
    texture = Texture::Create(std::move(pixels), "overlay font");
}

} // namespace engine
