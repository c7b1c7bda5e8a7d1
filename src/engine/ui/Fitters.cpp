#include "engine/ui/Fitters.h"

#include "engine/types/Type.h"

#include <algorithm>

namespace engine {

void SizeFitter::Describe(Type<SizeFitter>& type)
{
    type.Base<LayoutPart>();
    type.Field("width", &SizeFitter::width);
    type.Field("height", &SizeFitter::height);
}

std::optional<float> SizeFitter::OwnSize(Axis axis) const
{
    return Fits(axis) ? std::optional(Layout::WishOf(GetObject(), axis).preferred) : std::nullopt;
}

void AspectFitter::Describe(Type<AspectFitter>& type)
{
    type.Base<LayoutPart>();
    type.Field("ratio", &AspectFitter::ratio);
    type.Field("mode", &AspectFitter::mode);
}

std::optional<float> AspectFitter::OwnSize(Axis axis) const
{
    if (!(ratio > 0)) {
        return {}; // a picture without height, or none
    }
    const bool isWidth = axis == Axis::Horizontal;
    const Vector2 own = GetRectTransform().Size();
    switch (mode) {
    case AspectMode::HeightFromWidth:
        return isWidth ? std::nullopt : std::optional(own.x / ratio);
    case AspectMode::WidthFromHeight:
        return isWidth ? std::optional(own.y * ratio) : std::nullopt;
    case AspectMode::InsideParent:
    case AspectMode::AroundParent:
        break;
    }
    const Ref<RectTransform> parent = RectTransform::Of(GetObject().Parent());
    if (!parent) {
        return {};
    }
    const Vector2 room = parent->Size();
    const bool fillsWidth = (room.x < room.y * ratio) == (mode == AspectMode::InsideParent);
    const float width = fillsWidth ? room.x : room.y * ratio;
    return isWidth ? width : width / ratio;
}

std::size_t AspectFitter::SizesOn(Axis) const
{
    // Each axis goes by both, and perhaps by the parent's.
    const Ref<RectTransform> parent = RectTransform::Of(GetObject().Parent());
    const Vector2 own = GetRectTransform().Size(), around = parent ? parent->Size() : Vector2();
    std::size_t sizes = 0;
    for (const float size : { own.x, own.y, around.x, around.y }) {
        sizes = sizes * 31 + std::hash<float>()(size);
    }
    return sizes;
}

} // namespace engine
