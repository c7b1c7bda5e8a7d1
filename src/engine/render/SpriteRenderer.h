#pragma once

#include "engine/render/Look.h"
#include "engine/render/Painter.h"
#include "engine/render/WorldGraphic.h"

namespace engine {

/// Shows a sprite at its object's place in the world.
class SpriteRenderer : public WorldGraphic {
public:
    static void Describe(Type<SpriteRenderer>& type);

    const Ref<Sprite>& GetSprite() const { return sprite; }
    void SetSprite(Ref<Sprite> value);
    const Color& GetColor() const { return color; }
    void SetColor(const Color& value) { color = value; }
    float Alpha() const { return color.a; }
    void SetAlpha(float alpha) { color.a = alpha; }
    /// Mirrored about the sprite's pivot.
    void SetFlip(bool horizontal, bool vertical);
    bool IsFlippedX() const { return flipX; }
    bool IsFlippedY() const { return flipY; }

    /// The box around the sprite in the world; of size 0 without a sprite. Also while hidden.
    Rect WorldBounds() const;

    void AfterRead() override { isStale = true; }

private:
    friend class WorldRenderer;
    void Settle() const; ///< only with a sprite
    /// The four corners in pixels; false when there is nothing to see.
    bool MakeCorners(const Affine& worldToScreen, const Vector2& screen, Vertex* corners) const;

    Ref<Sprite> sprite;
    Color color;
    bool flipX = false, flipY = false;

    // The sprite's outline in the world, worked out anew when the object has moved.
    mutable Vector2 corners[4];
    mutable std::uint32_t placeVersion = 0;
    mutable bool isStale = true;
};

} // namespace engine
