/*
 * Builds rectangles from a centre or two corners, joins several into their bounding box, and tests
 * them against points, other rectangles and circles. The tests only compare edges, and nothing
 * here puts swapped corners in order.
 */
#include "core/MyRect.h"

#include "engine/types/Failure.h"

#include <algorithm>

namespace vistoro {

using engine::Vector2;

// The right and bottom edges are computed from left and top, which works because the class
// declares those two first. Centre (0, 0), width 4 and high 2 give left -2, top 1, right 2 and
// bottom -1.
MyRect::MyRect(Vector2 center, float width, float high)
    : left(center.x - width / 2),
      top(center.y + high / 2),
      right(left + width),
      bottom(top - high)
{
}

MyRect MyRect::FromLeftBottomRightTop(Vector2 leftBottom, Vector2 rightTop)
{
    MyRect rect;
    rect.left = leftBottom.x, rect.bottom = leftBottom.y, rect.right = rightTop.x, rect.top = rightTop.y;
    return rect;
}

MyRect MyRect::AddMyRect(std::span<const MyRect> myRects)
{
    if (myRects.empty()) {
        throw engine::ArgumentFailure("There is no rectangle around nothing", "myRects");
    }
    // Starting from a real rectangle keeps the origin out of the result, which a default one would
    // pull in.
    MyRect all = myRects.front();
    for (const MyRect& rect : myRects) {
        all.left = std::min(all.left, rect.left);
        all.top = std::max(all.top, rect.top);
        all.right = std::max(all.right, rect.right);
        all.bottom = std::min(all.bottom, rect.bottom);
    }
    return all;
}

bool MyRect::Contains(Vector2 point) const
{
    return left < point.x && point.x < right && bottom < point.y && point.y < top;
}

bool MyRect::Include(const MyRect& other) const
{
    return top > other.bottom && other.top > bottom && left < other.right && other.left < right;
}

bool MyRect::IncludeAll(const MyRect& other) const
{
    return other.left > left && other.bottom > bottom && other.right < right && other.top < top;
}

bool MyRect::IncludeCircle2(Vector2 center, float radius) const
{
    // The gap to the nearest point of the rectangle, zero on an axis where the centre lies between
    // the edges. With edges 0 and 2 both ways and centre (5, 6) it is (3, 4), so radius 5 just
    // touches.
    const Vector2 distance { std::max({ left - center.x, 0.0f, center.x - right }),
        std::max({ bottom - center.y, 0.0f, center.y - top }) };
    return distance.x * distance.x + distance.y * distance.y <= radius * radius;
}

} // namespace vistoro
