#pragma once

#include "engine/render/Texture.h"

#include <cstdint>
#include <optional>
#include <span>

namespace engine {

/// A corner of a triangle. Positions are pixels of the game area, y up.
struct Vertex {
    float x = 0, y = 0;
    std::uint8_t r = 255, g = 255, b = 255, a = 255;
    float u = 0, v = 0;

    void SetColor(const Color& color);
};

/// An area in pixels towards whose sides things fade out, rather than end in a line.
struct SoftEdges {
    Rect area;
    Vector4 widths; ///< of the fading strips: left, bottom, right, top; 0: that side is hard
    bool operator==(const SoftEdges&) const = default;
};

/// Where drawing ends: nothing shows outside `area`, in pixels.
struct Clip {
    Rect area;
    SoftEdges edges;
    bool operator==(const Clip&) const = default;
};

struct DrawBatch;

/// What every drawn thing ends up as: textured triangles in drawing order.
/// Those with the same texture and clip become one call to the library, wherever nothing
/// that was drawn in between lies below them.
class Painter {
public:
    /// `gray` from 0 to 1 takes the colours away.
    /// Four corners each: lower left, upper left, upper right, lower right.
    static void Quads(const Ref<Texture>& texture, std::span<const Vertex> corners, float gray = 0);
    static void Triangles(
        const Ref<Texture>& texture, std::span<const Vertex> corners, std::span<const int> indices, float gray = 0);

    /// Holds for all that is drawn next; none ends it.
    static void SetClip(const std::optional<Clip>& clip);

    static void Begin(); ///< clears the picture; step 8 of a frame
    /// Hands everything to the drawing device; the window shows it next. False for a frame like the one
    /// before: nothing is drawn then, which is what spares the battery of a game at rest.
    static bool End();
    static void DrawNextFrame(); ///< whatever it looks like: the window has lost the last one
    static int DrawnFrames(); ///< since the start
    /// The last frame that was drawn.
    static Pixels Capture();

private:
    static std::vector<DrawBatch> FinishBatches();
};

} // namespace engine
