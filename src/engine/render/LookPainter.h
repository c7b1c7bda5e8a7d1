#pragma once

#include "engine/render/Look.h"
#include "engine/render/Painter.h"

namespace engine {

/// Draws quads the way a look wants them, with plain triangles: less
/// colour, less alpha, shapes with a hole. Sprites of the world and graphics of
/// the interface both come through here.
class LookPainter {
public:
    /// As `Painter::Quads`. `ownToScreen` leads from the graphic's own space to
    /// pixels; a spotlight may count in it. An empty look is the plain one.
    static void Quads(
        const Ref<Look>& look, const Ref<Texture>& texture, std::span<const Vertex> corners, const Affine& ownToScreen);
};

} // namespace engine
