#pragma once

#include "engine/render/DevicePixels.h"
#include "engine/render/Painter.h"

#include <optional>
#include <span>

struct SDL_Window;

namespace engine {

/// A rectangle of whole pixels; its origin is the lower left.
struct PixelArea {
    int x = 0, y = 0, width = 0, height = 0;
    bool operator==(const PixelArea&) const = default;
};

/// Triangles in a row that are drawn alike.
struct DrawBatch {
    unsigned texture = 0;
    float gray = 0;
    std::optional<PixelArea> clip;
    SoftEdges edges;
    int firstIndex = 0, indexCount = 0;
    bool operator==(const DrawBatch&) const = default;
};

/// The graphics device, through OpenGL: it holds textures and draws triangles.
/// Everything that the game shows passes through its one small shader. For the
/// sources of render/ and the window only.
class GraphicsDevice {
public:
    /// Each frame stays for this many refreshes of the display; 0 waits for none.
    static void Open(SDL_Window* window, int refreshesPerFrame);
    static bool IsOpen();
    static void Show(); ///< what was drawn into the window

    /// 0 when it does not fit. Unless it `isFilled`, the rows follow.
    static unsigned MakeTexture(const DevicePixels& pixels, bool isFilled = true);
    static void FillRows(unsigned texture, const Pixels& pixels, int level, int firstRow, int count);
    /// A texture of the smaller copies that another one has, from this level on, which is so large.
    static unsigned CopyLevels(unsigned texture, int first, int count, int width, int height);
    /// Whether another texture of so many pixels may be made in this frame. Each one takes time, a
    /// large one milliseconds.
    static bool HasTimeFor(std::int64_t pixels);
    static void UpdateTexture(unsigned texture, int x, int y, Pixels part);
    static Pixels ReadTexture(unsigned texture, int width, int height);
    static void FreeTexture(unsigned texture);
    /// Counts up whenever a texture is made or updated: the same numbers may look different then.
    static int TextureChanges();

    /// Draws a frame of this size into the window, bars at its sides.
    static void Draw(const PixelArea& screen, std::span<const Vertex> corners, std::span<const unsigned> indices,
        std::span<const DrawBatch> batches);
    /// The same into memory.
    static Pixels DrawToPixels(int width, int height, std::span<const Vertex> corners,
        std::span<const unsigned> indices, std::span<const DrawBatch> batches);
};

} // namespace engine
