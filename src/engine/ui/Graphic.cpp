/*
 * Gathers quads into a graphic's mesh and sorts its changes by the work they cause. A new colour
 * or tint sets `isChanged`, so that the mesh is built again; a new look or mask leaves the mesh
 * alone and only tells DrawingOrder; a new size wish goes to Layout. Nothing is built here: the
 * setters leave marks that drawing and layout pick up later.
 */
#include "engine/ui/Graphic.h"

#include "engine/types/Type.h"
#include "engine/ui/DrawingOrder.h"
#include "engine/ui/Layout.h"

namespace engine {

void Mesh::Clear()
{
    corners.clear();
    parts.clear();
}

void Mesh::AddQuad(const Ref<Texture>& texture, const Rect& area, const Rect& uv, const Color& color)
{
    Vertex corner;
    corner.SetColor(color);
    std::array<Vertex, 4> quad { corner, corner, corner, corner };
    const auto place = [](Vertex& vertex, float x, float y, float u, float v) {
        vertex.x = x, vertex.y = y, vertex.u = u, vertex.v = v;
    };
    // Textures count v from the top, so the lower corners get uv.Top(): with uv 0, 0, 1, 1 the
    // lower left one has v = 1, the upper left v = 0.
    place(quad[0], area.x, area.y, uv.x, uv.Top());
    place(quad[1], area.x, area.Top(), uv.x, uv.y);
    place(quad[2], area.Right(), area.Top(), uv.Right(), uv.y);
    place(quad[3], area.Right(), area.y, uv.Right(), uv.Top());
    AddQuad(texture, quad);
}

void Mesh::AddQuad(const Ref<Texture>& texture, std::span<const Vertex, 4> quad)
{
    // Only neighbours share a part, which keeps the drawing order: quads with textures A, A, B, A
    // make three parts, starting at corners 0, 8 and 12.
    if (parts.empty() || parts.back().texture != texture) {
        parts.push_back({ texture, static_cast<int>(corners.size()), 0 });
    }
    corners.insert(corners.end(), quad.begin(), quad.end());
    parts.back().cornerCount += 4;
}

void Graphic::Describe(Type<Graphic>& type)
{
    type.Base<Component>();
    type.Field("color", &Graphic::color);
    type.Field("takesTouches", &Graphic::takesTouches);
    type.Field("masked", &Graphic::masked);
    type.Field("look", &Graphic::look);
}

RectTransform& Graphic::GetRectTransform() const
{
    auto* rect = dynamic_cast<RectTransform*>(&GetTransform());
    if (rect == nullptr) {
        throw InvalidOperation("'" + GetObject().Path() + "' has a graphic but lies in no view");
    }
    return *rect;
}

void Graphic::SetColor(const Color& value)
{
    if (value != color) {
        color = value;
        MarkChanged();
    }
}

void Graphic::SetTint(const Color& value)
{
    if (value != tint) {
        tint = value;
        MarkChanged();
    }
}

void Graphic::MarkSizeChanged()
{
    Layout::MarkChanged(GetObject());
}

void Graphic::SetMasked(bool value)
{
    if (value != masked) {
        masked = value;
        DrawingOrder::MarkChanged();
    }
}

void Graphic::SetLook(Ref<Look> value)
{
    look = std::move(value);
    DrawingOrder::MarkMoved();
}

void Graphic::MarkChanged()
{
    // Both are needed: the flag makes GraphicPainter build again, but it is asked only once
    // DrawingOrder has a new version or the screen changes.
    isChanged = true;
    DrawingOrder::MarkMoved();
}

void Graphic::OnEnable()
{
    isChanged = true;
    DrawingOrder::MarkChanged();
    // Layout counts enabled graphics only, so the object's wish may differ now.
    MarkSizeChanged();
}

void Graphic::OnDisable()
{
    DrawingOrder::MarkChanged();
    MarkSizeChanged();
}

void MeshEffect::Describe(Type<MeshEffect>& type)
{
    type.Base<Component>();
}

void MeshEffect::MarkChanged() const
{
    for (const auto& component : GetObject().Components()) {
        if (auto* graphic = dynamic_cast<Graphic*>(component.get())) {
            graphic->MarkChanged();
        }
    }
}

} // namespace engine
