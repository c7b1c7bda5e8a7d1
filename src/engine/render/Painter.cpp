#include "engine/render/Painter.h"

#include "engine/app/App.h"
#include "engine/app/Window.h"
#include "engine/render/Screen.h"
#include "engine/render/TextureBackend.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

/// Triangles in a row with the same texture and clip.
struct Batch {
    Ref<Texture> texture;
    bool inGray = false;
    std::optional<SDL_Rect> clip;
    int firstCorner = 0, cornerCount = 0;
    int firstIndex = 0, indexCount = 0;
};

struct PainterState {
    // The last frame stays here until the next one begins: a picture of it is drawn again on request.
    std::vector<Vertex> corners; // y down, colours as the device wants them
    std::vector<int> indices; // from the first corner of their batch
    std::vector<Batch> batches;

    std::optional<SDL_Rect> clip;
    Vector2 size; // of the screen in this frame
    bool isPremultiplied = false;
};

bool IsSame(const std::optional<SDL_Rect>& a, const std::optional<SDL_Rect>& b)
{
    return a.has_value() == b.has_value() && (!a || SDL_RectEquals(&*a, &*b) != 0);
}

Batch& BatchFor(PainterState& state, const Ref<Texture>& texture, bool inGray)
{
    if (!state.batches.empty()) {
        Batch& last = state.batches.back();
        if (last.texture == texture && last.inGray == inGray && IsSame(last.clip, state.clip)) {
            return last;
        }
    }
    return state.batches.emplace_back(Batch { texture, inGray, state.clip, static_cast<int>(state.corners.size()), 0,
        static_cast<int>(state.indices.size()), 0 });
}

void AppendCorners(PainterState& state, std::span<const Vertex> corners)
{
    const std::size_t start = state.corners.size();
    state.corners.resize(start + corners.size());
    Vertex* corner = &state.corners[start];
    for (const Vertex& from : corners) {
        *corner = from;
        corner->y = state.size.y - from.y;
        // The library refuses a whole call for one coordinate beyond the texture.
        corner->u = std::clamp(from.u, 0.0f, 1.0f);
        corner->v = std::clamp(from.v, 0.0f, 1.0f);
        if (from.a != 255 && state.isPremultiplied) {
            corner->r = static_cast<std::uint8_t>(from.r * from.a / 255);
            corner->g = static_cast<std::uint8_t>(from.g * from.a / 255);
            corner->b = static_cast<std::uint8_t>(from.b * from.a / 255);
        }
        ++corner;
    }
}

void Submit(const PainterState& state)
{
    SDL_Renderer* renderer = Window::Renderer();
    static_assert(sizeof(SDL_Color) == 4 && offsetof(Vertex, g) == offsetof(Vertex, r) + 1);
    for (const Batch& batch : state.batches) {
        SDL_Texture* texture = batch.texture ? batch.texture->GetBackend().OnDevice(batch.inGray) : nullptr;
        if (texture == nullptr) {
            continue;
        }
        if (batch.clip && SDL_RectEmpty(&*batch.clip) != 0) {
            continue;
        }
        SDL_RenderSetClipRect(renderer, batch.clip ? &*batch.clip : nullptr);
        const Vertex& first = state.corners[batch.firstCorner];
        SDL_RenderGeometryRaw(renderer, texture, &first.x, sizeof(Vertex), reinterpret_cast<const SDL_Color*>(&first.r),
            sizeof(Vertex), &first.u, sizeof(Vertex), batch.cornerCount, &state.indices[batch.firstIndex],
            batch.indexCount, sizeof(int));
    }
    SDL_RenderSetClipRect(renderer, nullptr);
}

void ClearToBlack(SDL_Renderer* renderer)
{
    SDL_SetRenderDrawColor(renderer, 0, 0, 0, 255);
    SDL_RenderClear(renderer);
}

} // namespace

void Vertex::SetColor(const Color& color)
{
    const auto toByte = [](float value) {
        return static_cast<std::uint8_t>(std::clamp(value, 0.0f, 1.0f) * 255 + 0.5f);
    };
    r = toByte(color.r);
    g = toByte(color.g);
    b = toByte(color.b);
    a = toByte(color.a);
}

void Painter::Quads(const Ref<Texture>& texture, std::span<const Vertex> corners, bool gray)
{
    if (corners.size() < 4 || !texture) {
        return;
    }
    PainterState& state = PerRun<PainterState>();
    Batch& batch = BatchFor(state, texture, gray);
    const std::size_t quads = corners.size() / 4, start = state.indices.size();
    state.indices.resize(start + quads * 6);
    int* index = &state.indices[start];
    for (std::size_t i = 0; i < quads; ++i) {
        const int first = batch.cornerCount + static_cast<int>(i) * 4;
        for (const int corner : { 0, 1, 2, 0, 2, 3 }) {
            *index++ = first + corner;
        }
    }
    batch.cornerCount += static_cast<int>(quads) * 4;
    batch.indexCount += static_cast<int>(quads) * 6;
    AppendCorners(state, corners.first(quads * 4));
}

void Painter::Triangles(
    const Ref<Texture>& texture, std::span<const Vertex> corners, std::span<const int> indices, bool gray)
{
    if (indices.empty() || corners.empty() || !texture) {
        return;
    }
    PainterState& state = PerRun<PainterState>();
    Batch& batch = BatchFor(state, texture, gray);
    for (const int index : indices) {
        state.indices.push_back(batch.cornerCount + index);
    }
    batch.cornerCount += static_cast<int>(corners.size());
    batch.indexCount += static_cast<int>(indices.size());
    AppendCorners(state, corners);
}

void Painter::SetClip(std::optional<Rect> area)
{
    PainterState& state = PerRun<PainterState>();
    if (!area) {
        state.clip.reset();
        return;
    }
    const int left = static_cast<int>(std::lround(area->x)), right = static_cast<int>(std::lround(area->Right()));
    const int top = static_cast<int>(std::lround(state.size.y - area->Top()));
    const int bottom = static_cast<int>(std::lround(state.size.y - area->y));
    state.clip = SDL_Rect { left, top, std::max(right - left, 0), std::max(bottom - top, 0) };
}

void Painter::Begin()
{
    PainterState& state = PerRun<PainterState>();
    state.corners.clear();
    state.indices.clear();
    state.batches.clear();
    state.clip.reset();
    state.size = Screen::Size();
    state.isPremultiplied = UsesPremultipliedColors();
}

void Painter::End()
{
    SDL_Renderer* renderer = Window::Renderer();
    if (renderer == nullptr) {
        return;
    }
    SDL_RenderSetViewport(renderer, nullptr);
    ClearToBlack(renderer); // also the bars
    const SDL_Rect area { Screen::BarWidth(), 0, Screen::Width(), Screen::Height() };
    SDL_RenderSetViewport(renderer, &area);
    Submit(PerRun<PainterState>());
    SDL_RenderFlush(renderer);
}

Pixels Painter::Capture()
{
    SDL_Renderer* renderer = Window::Renderer();
    const PainterState& state = PerRun<PainterState>();
    const int width = static_cast<int>(state.size.x), height = static_cast<int>(state.size.y);
    if (renderer == nullptr || width == 0) {
        return {};
    }
    // What a window has shown cannot be read back, so the frame is drawn once more.
    SDL_Texture* target = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_TARGET, width, height);
    Pixels pixels { width, height, std::vector<std::uint8_t>(static_cast<std::size_t>(width) * height * 4) };
    SDL_SetRenderTarget(renderer, target);
    ClearToBlack(renderer);
    Submit(state);
    const int result = SDL_RenderReadPixels(renderer, nullptr, SDL_PIXELFORMAT_RGBA32, pixels.rgba.data(), width * 4);
    SDL_SetRenderTarget(renderer, nullptr);
    SDL_DestroyTexture(target);
    return result == 0 ? pixels : Pixels();
}

} // namespace engine
