#pragma once

#include "engine/ui/Graphic.h"

#include <optional>

namespace engine {

/// Keeps the triangles of one graphic as they go to the screen, and works out again
/// what no longer fits: the mesh when its look or size has changed, the pixels when
/// it has moved or faded.
class GraphicPainter {
public:
    /// False when there is nothing to be seen inside `visible`, in pixels.
    /// `screenVersion` grows with every change of `worldToScreen`.
    static bool Prepare(
        Graphic& graphic, const Affine& worldToScreen, std::uint32_t screenVersion, float alpha, const Rect& visible);
    static void Paint(const Graphic& graphic, const Affine& worldToScreen);

private:
    static void Build(Graphic& graphic);
    static void MoveToScreen(Graphic& graphic, const Affine& ownToScreen, float alpha);
};

} // namespace engine
