#pragma once

#include "engine/render/Look.h"
#include "engine/render/Painter.h"
#include "engine/scene/Component.h"
#include "engine/ui/RectTransform.h"

#include <vector>

namespace engine {

/// Triangles of a graphic in its rectangle's own space (canvas units, y up).
struct Mesh {
    struct Part {
        Ref<Texture> texture;
        int firstCorner = 0; ///< into `corners`; four a quad, in `Vertex`'s order
        int cornerCount = 0;
    };
    std::vector<Vertex> corners;
    std::vector<Part> parts;

    void Clear();
    /// Adds a quad with this part of the texture (x, y = its top left, 0 to 1).
    void AddQuad(const Ref<Texture>& texture, const Rect& area, const Rect& uv, const Color& color);
    /// Adds any four corners: lower left, upper left, upper right, lower right.
    void AddQuad(const Ref<Texture>& texture, std::span<const Vertex, 4> quad);
};

/// Something drawn in a view. Subclasses say what, once, when it has changed;
/// the interface draws it at its place in the tree, as often as needed.
class Graphic : public Component {
public:
    static void Describe(Type<Graphic>& type);

    const Color& GetColor() const { return color; }
    void SetColor(const Color& value);
    float Alpha() const { return color.a; }
    void SetAlpha(float alpha) { SetColor(color.WithAlpha(alpha)); }

    /// Multiplied with everything it shows: how a control says that it is pressed or
    /// switched off, without touching the game's own colour.
    const Color& Tint() const { return tint; }
    void SetTint(const Color& value);

    /// Whether the graphic catches touches; invisible ones can, disabled ones cannot.
    bool TakesTouches() const { return takesTouches; }
    void SetTakesTouches(bool value) { takesTouches = value; }
    /// Whether scroll windows above cut it off.
    bool IsMasked() const { return masked; }
    void SetMasked(bool value);

    /// None is the plain look.
    const Ref<Look>& GetLook() const { return look; }
    void SetLook(Ref<Look> value);

    RectTransform& GetRectTransform() const;

    /// What the graphic would like to measure; layout asks. 0: no wish.
    virtual Vector2 PreferredSize() const { return {}; }
    /// The height it would like when it is this wide.
    virtual float PreferredHeight(float) const { return PreferredSize().y; }

    /// The preferred size may have changed: layout looks again before the next drawing.
    void MarkSizeChanged();
    /// Asks for `BuildMesh` before the next drawing.
    void MarkChanged();
    virtual void BuildMesh(Mesh& mesh) = 0;

    void OnEnable() override;
    void OnDisable() override;

protected:
    Color color, tint;
    bool takesTouches = true;
    bool masked = true;
    Ref<Look> look;

private:
    friend class GraphicPainter;

    // What the last drawing left, to be used again while nothing has changed.
    bool isChanged = true;
    Mesh mesh;
    Rect meshArea; // the rectangle that the mesh was made for
    std::vector<Vertex> onScreen; // the mesh's corners in pixels
    std::uint32_t seenPlace = 0, seenScreen = 0;
    float seenAlpha = -1;
    Rect bounds; // of what is on the screen, in pixels
};

/// A component that rewrites the triangles of the graphics on its object.
class MeshEffect : public Component {
public:
    static void Describe(Type<MeshEffect>& type);
    virtual void Change(Mesh& mesh) = 0;

    /// The graphics must be made anew.
    void MarkChanged() const;
    void OnEnable() override { MarkChanged(); }
    void OnDisable() override { MarkChanged(); }
};

} // namespace engine
