#pragma once

#include "engine/types/Vector.h"

#include <span>

namespace vistoro {

/// A rectangle of the picture in world units, y up, by its edges: the visible
/// area, the cells of the culling grid, locked areas. One made of swapped corners
/// has a negative size and contains nothing.
class MyRect {
public:
    MyRect() = default;
    MyRect(engine::Vector2 center, float width, float high);
    static MyRect FromLeftBottomRightTop(engine::Vector2 leftBottom, engine::Vector2 rightTop);
    /// The smallest one around all; `ArgumentFailure` without any.
    static MyRect AddMyRect(std::span<const MyRect> myRects);

    float Width() const { return right - left; }
    float High() const { return top - bottom; }
    engine::Vector2 Center() const { return { (left + right) / 2, (top + bottom) / 2 }; }
    engine::Vector2 Size() const { return { Width(), High() }; }
    engine::Vector2 TopRight() const { return { right, top }; }
    engine::Vector2 LeftBottom() const { return { left, bottom }; }
    engine::Vector2 LeftTop() const { return { left, top }; }
    engine::Vector2 RightBottom() const { return { right, bottom }; }
    void MoveTo(engine::Vector2 center) { *this = MyRect(center, Width(), High()); }

    /// Strictly inside; a point on an edge is outside.
    bool Contains(engine::Vector2 point) const;
    /// Whether they share some area; touching is not enough.
    bool Include(const MyRect& other) const;
    /// Whether the other one lies strictly inside.
    bool IncludeAll(const MyRect& other) const;
    /// Whether the circle touches or overlaps this.
    bool IncludeCircle2(engine::Vector2 center, float radius) const;

    bool operator==(const MyRect&) const = default;

    float left = 0, top = 0, right = 0, bottom = 0;
};

using CustomRectStruct = MyRect;

} // namespace vistoro
