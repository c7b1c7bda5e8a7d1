#pragma once

#include "engine/types/Vector.h"

namespace engine {

/// Something that draws itself at its place in a view, though it is no `Graphic`:
/// particles. Components inherit it. It is asked in every frame while it is visible.
class DrawsInView {
public:
    virtual ~DrawsInView() = default;
    /// `worldToScreen` leads to pixels; `alpha` is what the canvas groups above leave.
    virtual void DrawInView(const Affine& worldToScreen, float alpha) = 0;
};

/// Draws all views. It keeps the drawing order and every graphic's finished
/// triangles, and works out again only what has changed, so that a screen at rest
/// costs next to nothing.
class InterfaceRenderer {
public:
    static void Draw(); ///< step 8 of a frame, above the world
};

} // namespace engine
