/*
 * Brings a graphic's triangles to the screen in two kept stages: `mesh` in the rectangle's own
 * space, and `onScreen`, the same corners in pixels. Prepare compares versions, rectangle and
 * alpha with those of the last time and redoes only the stages that are out of date. Paint then
 * reads both, so Prepare must have run before it.
 */
#include "engine/ui/GraphicPainter.h"

#include "engine/app/App.h"
#include "engine/render/LookPainter.h"

#include <algorithm>
#include <limits>

namespace engine {

namespace {

void Multiply(Vertex& corner, const Color& tint)
{
    // Adding 0.5 rounds, as the cast cuts off: 255 * 0.5 becomes 128. The clamp stops a factor
    // above 1 from overflowing the byte.
    const auto part = [](std::uint8_t value, float factor) {
        return static_cast<std::uint8_t>(std::clamp(static_cast<float>(value) * factor + 0.5f, 0.0f, 255.0f));
    };
    corner.r = part(corner.r, tint.r);
    corner.g = part(corner.g, tint.g);
    corner.b = part(corner.b, tint.b);
    corner.a = part(corner.a, tint.a);
}

} // namespace

void GraphicPainter::Build(Graphic& graphic)
{
    // Cleared first, so that a MarkChanged during the build is kept for the next time.
    graphic.isChanged = false;
    graphic.mesh.Clear();
    App::Guard([&] {
        graphic.BuildMesh(graphic.mesh);
        for (const auto& component : graphic.GetObject().Components()) {
            if (auto* effect = dynamic_cast<MeshEffect*>(component.get()); effect != nullptr && effect->IsRunning()) {
                effect->Change(graphic.mesh);
            }
        }
    });
    // Comes after the effects, so that corners they add are tinted too.
    if (graphic.tint != Color()) {
        for (Vertex& corner : graphic.mesh.corners) {
            Multiply(corner, graphic.tint);
        }
    }
}

void GraphicPainter::MoveToScreen(Graphic& graphic, const Affine& ownToScreen, float alpha)
{
    constexpr float Far = std::numeric_limits<float>::max();
    Vector2 low { Far, Far }, high { -Far, -Far };
    graphic.onScreen = graphic.mesh.corners;
    for (Vertex& corner : graphic.onScreen) {
        const Vector2 place = ownToScreen.Apply({ corner.x, corner.y });
        corner.x = place.x;
        corner.y = place.y;
        if (alpha < 1) {
            corner.a = static_cast<std::uint8_t>(static_cast<float>(corner.a) * alpha + 0.5f);
        }
        if (corner.a > 0) {
            low = { std::min(low.x, place.x), std::min(low.y, place.y) };
            high = { std::max(high.x, place.x), std::max(high.y, place.y) };
        }
    }
    // If no corner has any alpha left, low and high keep their starting values and the bounds are
    // empty.
    graphic.bounds = low.x > high.x ? Rect() : Rect { low.x, low.y, high.x - low.x, high.y - low.y };
}

bool GraphicPainter::Prepare(
    Graphic& graphic, const Affine& worldToScreen, std::uint32_t screenVersion, float alpha, const Rect& visible)
{
    // Nothing is noted as seen here, so changes made while it is hidden are still noticed when it
    // shows again.
    if (alpha <= 0) {
        return false;
    }
    const RectTransform& rect = graphic.GetRectTransform();
    const std::uint32_t place = rect.Version();
    const bool hasMoved = place != graphic.seenPlace || screenVersion != graphic.seenScreen;
    // Moving alone needs no new mesh: a 100 by 40 entry that scrolls keeps its rectangle, and only
    // its pixels are worked out again.
    const bool isNew = graphic.isChanged || (hasMoved && rect.GetRect() != graphic.meshArea);
    if (isNew) {
        graphic.meshArea = rect.GetRect();
        Build(graphic);
    }
    if (isNew || hasMoved || alpha != graphic.seenAlpha) {
        graphic.seenPlace = place;
        graphic.seenScreen = screenVersion;
        graphic.seenAlpha = alpha;
        MoveToScreen(graphic, worldToScreen * rect.LocalToWorld().Flat(), std::min(alpha, 1.0f));
    }
    return graphic.bounds.Overlaps(visible);
}

void GraphicPainter::Paint(const Graphic& graphic, const Affine& worldToScreen)
{
    const std::span<const Vertex> corners(graphic.onScreen);
    for (const Mesh::Part& part : graphic.mesh.parts) {
        // Works because `onScreen` is a copy of the mesh's corners in the same order.
        const auto partCorners = corners.subspan(part.firstCorner, part.cornerCount);
        if (graphic.look) {
            LookPainter::Quads(
                graphic.look, part.texture, partCorners, worldToScreen * graphic.GetTransform().LocalToWorld().Flat());
        } else {
            Painter::Quads(part.texture, partCorners);
        }
    }
}

} // namespace engine
