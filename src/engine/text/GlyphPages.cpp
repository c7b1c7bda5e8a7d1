#include "engine/text/GlyphPages.h"

#include "engine/app/App.h"
#include "engine/text/FontFace.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include FT_STROKER_H

#include <algorithm>
#include <unordered_map>

namespace engine {

namespace {

constexpr int PageSize = 1024; // a larger one costs a frame when it is made
constexpr std::size_t MostPages = 8; // 4 MB each

struct KeyHash {
    std::size_t operator()(const GlyphKey& key) const
    {
        const std::uint64_t look = std::uint64_t { key.size } << 40 | std::uint64_t { key.outline } << 24
            | std::uint64_t { key.embolden } << 8 | key.shift;
        const std::uint64_t sign = reinterpret_cast<std::uintptr_t>(key.font) ^ std::uint64_t { key.glyph } << 44;
        return std::hash<std::uint64_t>()((look * 0x9E3779B97F4A7C15u) ^ sign);
    }
};

/// Signs stand in rows of similar height.
struct Row {
    int page = 0, top = 0, height = 0, right = 0;
};

struct PageState {
    std::unordered_map<GlyphKey, GlyphPicture, KeyHash> pictures;
    std::vector<Ref<Texture>> pages;
    std::vector<Row> rows;
    int generation = 0;
};

Row& RowFor(PageState& state, int width, int height)
{
    Row* best = nullptr;
    for (Row& row : state.rows) {
        const bool fits =
            row.height >= height && row.height <= height + height / 4 + 2 && row.right + width <= PageSize;
        if (fits && (best == nullptr || row.height < best->height)) {
            best = &row;
        }
    }
    if (best != nullptr) {
        return *best;
    }
    const int bottom = state.rows.empty() ? PageSize : state.rows.back().top + state.rows.back().height;
    if (bottom + height > PageSize) {
        state.pages.push_back(Texture::CreateClear(PageSize, PageSize, "letters"));
        return state.rows.emplace_back(Row { static_cast<int>(state.pages.size()) - 1, 0, height, 0 });
    }
    return state.rows.emplace_back(Row { static_cast<int>(state.pages.size()) - 1, bottom, height, 0 });
}

Pixels ToPixels(const FT_Bitmap& bitmap)
{
    Pixels pixels { static_cast<int>(bitmap.width), static_cast<int>(bitmap.rows), {} };
    pixels.rgba.resize(std::size_t { bitmap.width } * bitmap.rows * 4, 255);
    for (unsigned int y = 0; y < bitmap.rows; ++y) {
        for (unsigned int x = 0; x < bitmap.width; ++x) {
            pixels.rgba[(std::size_t { y } * bitmap.width + x) * 4 + 3] =
                bitmap.buffer[static_cast<std::ptrdiff_t>(y) * bitmap.pitch + x];
        }
    }
    return pixels;
}

/// Puts the drawn sign on a page.
GlyphPicture Place(PageState& state, const FT_BitmapGlyph drawn)
{
    constexpr int Gap = 1; // so that a scaled sign does not catch its neighbour's edge
    const FT_Bitmap& bitmap = drawn->bitmap;
    const auto width = static_cast<int>(bitmap.width), height = static_cast<int>(bitmap.rows);
    if (width == 0 || height == 0 || width + Gap > PageSize || height + Gap > PageSize) {
        return {};
    }
    Row& row = RowFor(state, width + Gap, height + Gap);
    const Ref<Texture>& page = state.pages[row.page];
    page->Update(row.right, row.top, ToPixels(bitmap));
    constexpr float Unit = 1.0f / PageSize;
    const Rect uv { row.right * Unit, row.top * Unit, width * Unit, height * Unit };
    row.right += width + Gap;
    return { page, uv,
        { static_cast<float>(drawn->left), static_cast<float>(drawn->top - height), static_cast<float>(width),
            static_cast<float>(height) } };
}

GlyphPicture Draw(PageState& state, const Font::Face& face, const GlyphKey& key)
{
    constexpr FT_Pos Quarter = 16; // the library counts in 64ths of a pixel
    FT_Set_Char_Size(face.drawing, 0, key.size * Quarter, 72, 72);
    if (FT_Load_Glyph(face.drawing, key.glyph, FT_LOAD_NO_BITMAP | FT_LOAD_NO_HINTING) != 0) {
        return {};
    }
    FT_Outline& outline = face.drawing->glyph->outline;
    if (key.embolden > 0) {
        FT_Outline_Embolden(&outline, key.embolden * Quarter);
    }
    FT_Outline_Translate(&outline, key.shift * Quarter, 0);
    FT_Glyph glyph = nullptr;
    if (FT_Get_Glyph(face.drawing->glyph, &glyph) != 0) {
        return {};
    }
    if (key.outline > 0) {
        FT_Stroker stroker = nullptr;
        FT_Stroker_New(face.library.get(), &stroker);
        FT_Stroker_Set(stroker, key.outline * Quarter, FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
        FT_Glyph_Stroke(&glyph, stroker, true);
        FT_Stroker_Done(stroker);
    }
    GlyphPicture picture;
    if (FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, nullptr, true) == 0) {
        picture = Place(state, reinterpret_cast<FT_BitmapGlyph>(glyph));
    }
    FT_Done_Glyph(glyph);
    return picture;
}

} // namespace

const GlyphPicture& GlyphPages::Find(const Ref<Font>& font, GlyphKey key)
{
    PageState& state = PerRun<PageState>();
    key.font = font.Get();
    const auto known = state.pictures.find(key);
    if (known != state.pictures.end()) {
        return known->second;
    }
    return state.pictures[key] = Draw(state, font->GetFace(), key);
}

void GlyphPages::BeginFrame()
{
    PageState& state = PerRun<PageState>();
    if (state.pages.size() <= MostPages) {
        return;
    }
    for (const Ref<Texture>& page : state.pages) {
        DestroyAsset(page);
    }
    const int next = state.generation + 1;
    state = {};
    state.generation = next;
}

int GlyphPages::Generation()
{
    return PerRun<PageState>().generation;
}

} // namespace engine
