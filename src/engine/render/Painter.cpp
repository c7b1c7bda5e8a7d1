#include "engine/render/Painter.h"

#include "engine/app/App.h"
#include "engine/render/GraphicsDevice.h"
#include "engine/render/Screen.h"
#include "engine/render/TextureDetail.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstring>

namespace engine {

namespace {

/// A batch whose texture may still go before it is drawn.
struct PendingBatch {
    Ref<Texture> texture;
    DrawBatch batch;
};

/// Knows for each small part of the screen which batch was the last to draw there. What is
/// drawn next may join that one or any later one, since nothing in between touches it.
class Coverage {
public:
    void Begin(Vector2 screen)
    {
        latest.fill(0);
        scale = { Columns / std::max(screen.x, 1.0f), Rows / std::max(screen.y, 1.0f) };
    }
    /// The parts that a shape with these corners may touch.
    PixelArea Below(std::span<const Vertex> corners) const
    {
        Vector2 low { corners[0].x, corners[0].y }, high = low;
        for (const Vertex& corner : corners.subspan(1)) {
            low = { std::min(low.x, corner.x), std::min(low.y, corner.y) };
            high = { std::max(high.x, corner.x), std::max(high.y, corner.y) };
        }
        const int x = Part(low.x * scale.x, Columns), y = Part(low.y * scale.y, Rows);
        return { x, y, Part(high.x * scale.x, Columns) - x + 1, Part(high.y * scale.y, Rows) - y + 1 };
    }
    int LatestIn(const PixelArea& parts) const
    {
        int found = 0;
        for (int y = parts.y; y < parts.y + parts.height; ++y) {
            for (int x = parts.x; x < parts.x + parts.width; ++x) {
                found = std::max(found, latest[y * Columns + x]);
            }
        }
        return found;
    }
    void Mark(const PixelArea& parts, int batch)
    {
        for (int y = parts.y; y < parts.y + parts.height; ++y) {
            std::fill_n(&latest[y * Columns + parts.x], parts.width, batch);
        }
    }

private:
    static constexpr int Columns = 32, Rows = 56;
    /// In this order of `min` and `max` what is no number ends up at 0.
    static int Part(float place, int count)
    {
        return static_cast<int>(std::max(0.0f, std::min(place, static_cast<float>(count - 1))));
    }

    std::array<int, Columns * Rows> latest {};
    Vector2 scale;
};

/// Indices in a row that belong to one batch.
struct IndexRun {
    int batch, indexCount;
};

/// All that the drawing device gets to know of a frame.
struct Frame {
    PixelArea screen;
    std::vector<Vertex> corners;
    std::vector<unsigned> indices; // batch by batch
    std::vector<DrawBatch> batches;
    int textureChanges = 0; // of the device, so far

    bool LooksLike(const Frame& other) const
    {
        return textureChanges == other.textureChanges && screen == other.screen && batches == other.batches
            && indices == other.indices && corners.size() == other.corners.size()
            && (corners.empty() || std::memcmp(corners.data(), other.corners.data(), SizeOf(corners)) == 0);
    }

private:
    /// Bytes say whether places are the same, also those that are no number.
    static std::size_t SizeOf(const std::vector<Vertex>& corners)
    {
        static_assert(sizeof(Vertex) == 4 * sizeof(float) + 4, "no gaps, which may hold anything");
        return corners.size() * sizeof(Vertex);
    }
};

struct PainterState {
    // The last frame stays here until the next one begins: a picture of it is drawn again on request.
    Frame frame;
    Frame shown; // the one before, which the window shows
    bool mustDraw = true;
    int drawnFrames = 0;

    std::vector<unsigned> indices; // as they came
    std::vector<IndexRun> runs; // of the indices
    std::vector<PendingBatch> batches;
    Coverage coverage;

    std::optional<PixelArea> clip;
    SoftEdges edges;
    Vector2 size; // of the screen in this frame
};

/// The batch that may draw a shape with these corners.
int BatchFor(PainterState& state, const Ref<Texture>& texture, float gray, std::span<const Vertex> corners)
{
    constexpr int Farthest = 32; // the search ends there, however many textures a frame has
    const PixelArea parts = state.coverage.Below(corners);
    const int count = static_cast<int>(state.batches.size());
    int batch = std::max(state.coverage.LatestIn(parts), count - Farthest);
    for (; batch < count; ++batch) {
        const PendingBatch& known = state.batches[batch];
        if (known.texture.Identity() == texture.Identity() && known.batch.gray == gray && known.batch.clip == state.clip
            && known.batch.edges == state.edges) {
            break;
        }
    }
    if (batch == count) {
        state.batches.push_back({ texture, { 0, gray, state.clip, state.edges, 0, 0 } });
    }
    state.coverage.Mark(parts, batch);
    return batch;
}

void AddIndices(PainterState& state, int batch, std::span<const unsigned> indices)
{
    const int count = static_cast<int>(indices.size());
    state.indices.insert(state.indices.end(), indices.begin(), indices.end());
    state.batches[batch].batch.indexCount += count;
    if (!state.runs.empty() && state.runs.back().batch == batch) {
        state.runs.back().indexCount += count;
    } else {
        state.runs.push_back({ batch, count });
    }
}

/// Puts the indices of each batch side by side.
void SortIndices(PainterState& state)
{
    int first = 0;
    for (PendingBatch& pending : state.batches) {
        pending.batch.firstIndex = first;
        first += pending.batch.indexCount;
        pending.batch.indexCount = 0;
    }
    state.frame.indices.resize(state.indices.size());
    const unsigned* next = state.indices.data();
    for (const IndexRun& run : state.runs) {
        DrawBatch& batch = state.batches[run.batch].batch;
        std::copy_n(next, run.indexCount, &state.frame.indices[batch.firstIndex + batch.indexCount]);
        batch.indexCount += run.indexCount;
        next += run.indexCount;
    }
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
    TextureDetail::Show(texture, corners);
    PainterState& state = PerRun<PainterState>();
    auto first = static_cast<unsigned>(state.frame.corners.size());
    state.frame.corners.insert(
        state.frame.corners.end(), corners.begin(), corners.begin() + static_cast<std::ptrdiff_t>(count * 4));
    for (std::size_t i = 0; i < count; ++i, first += 4) {
        const unsigned indices[] = { first, first + 1, first + 2, first, first + 2, first + 3 };
        AddIndices(state, BatchFor(state, texture, gray, corners.subspan(i * 4, 4)), indices);
    }
}

void Painter::Triangles(
    const Ref<Texture>& texture, std::span<const Vertex> corners, std::span<const int> indices, float gray)
{
    if (indices.empty() || corners.empty() || !texture) {
        return;
    }
    TextureDetail::Show(texture, {});
    PainterState& state = PerRun<PainterState>();
    const auto first = static_cast<unsigned>(state.frame.corners.size());
    state.frame.corners.insert(state.frame.corners.end(), corners.begin(), corners.end());
    std::vector<unsigned> moved(indices.size());
    std::ranges::transform(indices, moved.begin(), [&](int index) { return first + static_cast<unsigned>(index); });
    AddIndices(state, BatchFor(state, texture, gray, corners), moved);
}

void Painter::SetClip(const std::optional<Clip>& clip)
{
    const auto round = [](float value) { return static_cast<int>(std::lround(value)); };
    PainterState& state = PerRun<PainterState>();
    state.clip.reset();
    state.edges = {};
    if (clip) {
        const int x = round(clip->area.x), y = round(clip->area.y);
        state.clip = PixelArea { x, y, round(clip->area.Right()) - x, round(clip->area.Top()) - y };
        state.edges = clip->edges;
    }
}

void Painter::Begin()
{
    PainterState& state = PerRun<PainterState>();
    std::swap(state.frame, state.shown); // either it was drawn, or it looks like the one that was
    state.frame.corners.clear();
    state.indices.clear();
    state.runs.clear();
    state.batches.clear();
    state.clip.reset();
    state.edges = {};
    state.size = Screen::Size();
    state.coverage.Begin(state.size);
}

std::vector<DrawBatch> Painter::FinishBatches()
{
    PainterState& state = PerRun<PainterState>();
    SortIndices(state);
    std::vector<DrawBatch> batches;
    for (const PendingBatch& pending : state.batches) {
        if (pending.texture && pending.texture->onDevice != 0) {
            batches.push_back(pending.batch);
            batches.back().texture = pending.texture->onDevice;
        }
    }
    return batches;
}

bool Painter::End()
{
    PainterState& state = PerRun<PainterState>();
    if (!GraphicsDevice::IsOpen()) {
        return false;
    }
    TextureDetail::SettleAll();
    Frame& frame = state.frame;
    frame.batches = FinishBatches();
    frame.screen = { Screen::BarWidth(), 0, Screen::Width(), Screen::Height() };
    frame.textureChanges = GraphicsDevice::TextureChanges();
    if (!state.mustDraw && frame.LooksLike(state.shown)) {
        return false;
    }
    GraphicsDevice::Draw(frame.screen, frame.corners, frame.indices, frame.batches);
    state.mustDraw = false;
    ++state.drawnFrames;
    return true;
}

void Painter::DrawNextFrame()
{
    PerRun<PainterState>().mustDraw = true;
}

int Painter::DrawnFrames()
{
    return PerRun<PainterState>().drawnFrames;
}

Pixels Painter::Capture()
{
    const PainterState& state = PerRun<PainterState>();
    if (!GraphicsDevice::IsOpen() || state.size.x <= 0) {
        return {};
    }
    // What a window has shown cannot be read back, so the frame is drawn once more, with all detail.
    TextureDetail::FinishReading();
    const std::vector<DrawBatch> batches = FinishBatches();
    return GraphicsDevice::DrawToPixels(static_cast<int>(state.size.x), static_cast<int>(state.size.y),
        state.frame.corners, state.frame.indices, batches);
}

} // namespace engine
