#include "engine/render/SpriteRenderer.h"

#include "engine/types/Type.h"

#include <algorithm>

namespace engine {

void SpriteRenderer::Describe(Type<SpriteRenderer>& type)
{
    type.Base<WorldGraphic>();
    type.Field("sprite", &SpriteRenderer::sprite);
    type.Field("color", &SpriteRenderer::color);
    type.Field("flipX", &SpriteRenderer::flipX);
    type.Field("flipY", &SpriteRenderer::flipY);
}

void SpriteRenderer::SetSprite(Ref<Sprite> value)
{
    sprite = std::move(value);
    isStale = true;
}

void SpriteRenderer::SetFlip(bool horizontal, bool vertical)
{
    flipX = horizontal;
    flipY = vertical;
    isStale = true;
}

void SpriteRenderer::Settle() const
{
    const Transform& transform = GetTransform();
    if (!isStale && placeVersion == transform.Version()) {
        return;
    }
    isStale = false;
    placeVersion = transform.Version();
    const Affine place = transform.LocalToWorld().Flat();
    const Vector2 low = -sprite->Size() * sprite->Pivot(), high = low + sprite->Size();
    const float x[] = { flipX ? -low.x : low.x, flipX ? -high.x : high.x };
    const float y[] = { flipY ? -low.y : low.y, flipY ? -high.y : high.y };
    corners[0] = place.Apply({ x[0], y[0] });
    corners[1] = place.Apply({ x[0], y[1] });
    corners[2] = place.Apply({ x[1], y[1] });
    corners[3] = place.Apply({ x[1], y[0] });
}

Rect SpriteRenderer::WorldBounds() const
{
    if (!sprite) {
        const Vector3 place = GetTransform().Position();
        return { place.x, place.y, 0, 0 };
    }
    Settle();
    const auto [left, right] = std::minmax({ corners[0].x, corners[1].x, corners[2].x, corners[3].x });
    const auto [bottom, top] = std::minmax({ corners[0].y, corners[1].y, corners[2].y, corners[3].y });
    return { left, bottom, right - left, top - bottom };
}

bool SpriteRenderer::MakeCorners(const Affine& worldToScreen, const Vector2& screen, Vertex* out) const
{
    if (!sprite || !sprite->GetTexture() || color.a <= 0) {
        return false;
    }
    Settle();
    bool isLeft = true, isRight = true, isBelow = true, isAbove = true; // of the screen
    for (int i = 0; i < 4; ++i) {
        const Vector2 place = worldToScreen.Apply(corners[i]);
        isLeft &= place.x < 0;
        isRight &= place.x > screen.x;
        isBelow &= place.y < 0;
        isAbove &= place.y > screen.y;
        out[i].x = place.x;
        out[i].y = place.y;
    }
    if (isLeft || isRight || isBelow || isAbove) {
        return false;
    }
    out[0].SetColor(color);
    const Rect& uv = sprite->Uv();
    for (int i = 0; i < 4; ++i) {
        out[i].r = out[0].r, out[i].g = out[0].g, out[i].b = out[0].b, out[i].a = out[0].a;
        out[i].u = i < 2 ? uv.x : uv.Right();
        out[i].v = i == 0 || i == 3 ? uv.Top() : uv.y;
    }
    return true;
}

} // namespace engine
