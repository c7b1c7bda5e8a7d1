#include "engine/render/Painter.h"

#include "engine/app/App.h"
#include "engine/render/GraphicsDevice.h"
#include "engine/render/Screen.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

/// A batch whose texture may still go before it is drawn.
struct PendingBatch {
    Ref<Texture> texture;
    DrawBatch batch;
};

struct PainterState {
    // The last frame stays here until the next one begins: a picture of it is drawn again on request.
    std::vector<Vertex> corners;
    std::vector<unsigned> indices;
    std::vector<PendingBatch> batches;

    std::optional<PixelArea> clip;
    Vector2 size; // of the screen in this frame
};

DrawBatch& BatchFor(PainterState& state, const Ref<Texture>& texture, float gray)
{
    if (!state.batches.empty()) {
        PendingBatch& last = state.batches.back();
        if (last.texture == texture && last.batch.gray == gray && last.batch.clip == state.clip) {
            return last.batch;
        }
    }
    const int firstIndex = static_cast<int>(state.indices.size());
    return state.batches.emplace_back(PendingBatch { texture, { 0, gray, state.clip, firstIndex, 0 } }).batch;
}

/// Adds the corners and room for indices; gives the number of the first corner.
unsigned Append(
    PainterState& state, const Ref<Texture>& texture, float gray, std::span<const Vertex> corners, std::size_t indices)
{
    BatchFor(state, texture, gray).indexCount += static_cast<int>(indices);
    const auto first = static_cast<unsigned>(state.corners.size());
    state.corners.insert(state.corners.end(), corners.begin(), corners.end());
    state.indices.resize(state.indices.size() + indices);
    return first;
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

void Painter::Quads(const Ref<Texture>& texture, std::span<const Vertex> corners, float gray)
{
    const std::size_t count = corners.size() / 4;
    if (count == 0 || !texture) {
        return;
    }
    PainterState& state = PerRun<PainterState>();
    unsigned corner = Append(state, texture, gray, corners.first(count * 4), count * 6);
    for (unsigned* index = &state.indices[state.indices.size() - count * 6]; corner < state.corners.size();
         corner += 4) {
        for (const unsigned step : { 0, 1, 2, 0, 2, 3 }) {
            *index++ = corner + step;
        }
    }
}

void Painter::Triangles(
    const Ref<Texture>& texture, std::span<const Vertex> corners, std::span<const int> indices, float gray)
{
    if (indices.empty() || !texture) {
        return;
    }
    PainterState& state = PerRun<PainterState>();
    const unsigned first = Append(state, texture, gray, corners, indices.size());
    std::ranges::transform(indices, state.indices.end() - static_cast<std::ptrdiff_t>(indices.size()),
        [first](int index) { return first + static_cast<unsigned>(index); });
}

void Painter::SetClip(std::optional<Rect> area)
{
    const auto round = [](float value) { return static_cast<int>(std::lround(value)); };
    std::optional<PixelArea>& clip = PerRun<PainterState>().clip;
    clip.reset();
    if (area) {
        const int x = round(area->x), y = round(area->y);
        clip = PixelArea { x, y, round(area->Right()) - x, round(area->Top()) - y };
    }
}

void Painter::Begin()
{
    PainterState& state = PerRun<PainterState>();
    state.corners.clear();
    state.indices.clear();
    state.batches.clear();
    state.clip.reset();
    state.size = Screen::Size();
}

std::vector<DrawBatch> Painter::FinishBatches()
{
    std::vector<DrawBatch> batches;
    for (const PendingBatch& pending : PerRun<PainterState>().batches) {
        if (pending.texture && pending.texture->onDevice != 0) {
            batches.push_back(pending.batch);
            batches.back().texture = pending.texture->onDevice;
        }
    }
    return batches;
}

void Painter::End()
{
    const PainterState& state = PerRun<PainterState>();
    if (GraphicsDevice::IsOpen()) {
        GraphicsDevice::Draw({ Screen::BarWidth(), 0, Screen::Width(), Screen::Height() }, state.corners, state.indices,
            FinishBatches());
    }
}

Pixels Painter::Capture()
{
    const PainterState& state = PerRun<PainterState>();
    if (!GraphicsDevice::IsOpen() || state.size.x <= 0) {
        return {};
    }
    // What a window has shown cannot be read back, so the frame is drawn once more.
    return GraphicsDevice::DrawToPixels(
        static_cast<int>(state.size.x), static_cast<int>(state.size.y), state.corners, state.indices, FinishBatches());
}

} // namespace engine
