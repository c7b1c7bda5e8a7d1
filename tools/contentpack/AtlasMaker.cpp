#include "contentpack/AtlasMaker.h"

#define STB_RECT_PACK_IMPLEMENTATION
#define STBRP_STATIC
#if defined(__GNUC__)
#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wunused-function"
#endif
#include <imstb_rectpack.h>
#if defined(__GNUC__)
#pragma GCC diagnostic pop
#endif

#include <algorithm>

namespace contentpack {

namespace {

using engine::Pixels;

constexpr int Edge = 8; // repeated pixels on each side: one is left of them in the copy of an eighth of the size
constexpr int LargestPage = 1024; // larger ones hold up a frame when they become textures; a larger sprite has its own

/// A page width that leaves the page about square.
int PageWidth(const std::vector<stbrp_rect>& rects)
{
    double area = 0;
    int widest = 0;
    for (const stbrp_rect& rect : rects) {
        area += double { 1 } * rect.w * rect.h;
        widest = std::max<int>(widest, rect.w);
    }
    int width = 64;
    while (width < LargestPage && (width < widest || double { 1 } * width * width < area * 1.1)) {
        width *= 2;
    }
    return std::max(width, widest);
}

void Place(const Pixels& picture, Pixels& page, int left, int top)
{
    for (int y = -Edge; y < picture.height + Edge; ++y) {
        const std::ptrdiff_t from = std::ptrdiff_t { std::clamp(y, 0, picture.height - 1) } * picture.width;
        const std::uint8_t* row = &picture.rgba[static_cast<std::size_t>(from) * 4];
        std::uint8_t* out = &page.rgba[(static_cast<std::size_t>(top + y) * page.width + left - Edge) * 4];
        for (int i = 0; i < Edge; ++i, out += 4) {
            std::copy_n(row, 4, out);
        }
        out = std::copy_n(row, std::ptrdiff_t { picture.width } * 4, out);
        for (int i = 0; i < Edge; ++i, out += 4) {
            std::copy_n(row + (std::ptrdiff_t { picture.width } - 1) * 4, 4, out);
        }
    }
}

} // namespace

AtlasPages PackAtlas(std::vector<engine::SpriteEntry> sprites, const std::vector<Pixels>& pictures)
{
    std::vector<stbrp_rect> waiting;
    for (std::size_t i = 0; i < pictures.size(); ++i) {
        stbrp_rect rect {};
        rect.id = static_cast<int>(i);
        rect.w = pictures[i].width + Edge * 2;
        rect.h = pictures[i].height + Edge * 2;
        waiting.push_back(rect);
    }
    AtlasPages atlas;
    while (!waiting.empty()) {
        const int width = PageWidth(waiting);
        int height = LargestPage;
        for (const stbrp_rect& rect : waiting) {
            height = std::max<int>(height, rect.h);
        }
        stbrp_context context;
        std::vector<stbrp_node> nodes(static_cast<std::size_t>(width));
        stbrp_init_target(&context, width, height, nodes.data(), width);
        stbrp_pack_rects(&context, waiting.data(), static_cast<int>(waiting.size()));

        Pixels page; // no larger than what lies on it
        for (const stbrp_rect& rect : waiting) {
            if (rect.was_packed) {
                page.width = std::max<int>(page.width, rect.x + rect.w);
                page.height = std::max<int>(page.height, rect.y + rect.h);
            }
        }
        page.rgba.resize(static_cast<std::size_t>(page.width) * page.height * 4);
        for (const stbrp_rect& rect : waiting) {
            if (rect.was_packed) {
                const Pixels& picture = pictures[static_cast<std::size_t>(rect.id)];
                const int left = rect.x + Edge, top = rect.y + Edge;
                Place(picture, page, left, top);
                engine::SpriteEntry& sprite = sprites[static_cast<std::size_t>(rect.id)];
                sprite.page = static_cast<int>(atlas.pages.size());
                sprite.area = { static_cast<float>(left), static_cast<float>(top), static_cast<float>(picture.width),
                    static_cast<float>(picture.height) };
            }
        }
        atlas.pages.push_back(std::move(page));
        std::erase_if(waiting, [](const stbrp_rect& rect) { return rect.was_packed != 0; });
    }
    atlas.sprites = std::move(sprites);
    return atlas;
}

} // namespace contentpack
