#pragma once

#include "engine/ui/Layout.h"

#include <vector>

namespace engine {

/// Where children go in the space that they leave over.
enum class ChildAlignment { TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight };

/// What rows, columns and grids share. Inactive and ignored children are left out.
/// Children hang from the upper left corner while a group places them. In languages
/// that are read from the right, everything stands as in a mirror, unless the group
/// keeps its order.
class LayoutGroup : public LayoutPart {
public:
    static void Describe(Type<LayoutGroup>& type);

    void SetAlignment(ChildAlignment value) { Change(alignment, value); }

protected:
    std::size_t SizesOn(Axis axis) const override;
    std::uint32_t Versions() const override;
    virtual float ScaleOf(const RectTransform&, Axis) const { return 1; }

    std::vector<RectTransform*> LaidOutChildren() const; ///< in order; for use within one call
    /// Puts a child this far from the edge where reading begins, or from the upper one.
    void Place(RectTransform& child, Axis axis, float start, float size) const;
    float InsetBefore(Axis axis) const { return axis == Axis::Horizontal ? insets.x : insets.w; }
    float InsetsOn(Axis axis) const { return axis == Axis::Horizontal ? insets.x + insets.z : insets.y + insets.w; }
    float SpaceInside(Axis axis) const;
    /// 0 = left or top, 1 = right or bottom.
    float AlignmentOn(Axis axis) const;

private:
    bool RunsLeft() const;

    Vector4 insets; // left, bottom, right, top; negative ones let children stand out
    ChildAlignment alignment = ChildAlignment::TopLeft;
    bool reversed = false; // last child first
    bool keepsOrder = false; // from the left in every language: scenery, and strips that scroll from the left
};

/// Children one after another. A child keeps its own size unless the group controls
/// it; then it gets what it would like, less when there is too little room.
class LineLayout : public LayoutGroup {
public:
    static void Describe(Type<LineLayout>& type);

    float Spacing() const { return spacing; }
    /// Whether children get the size they would like on this axis.
    bool Controls(Axis axis) const { return axis == Axis::Horizontal ? controlsWidth : controlsHeight; }
    /// Whether room that is left over is shared out: to controlled children as size,
    /// to others as room around them.
    bool Expands(Axis axis) const { return axis == Axis::Horizontal ? expandsWidth : expandsHeight; }

    std::optional<SizeWish> Wish(Axis axis) const override;
    bool SizesChildren(Axis axis) const override { return Controls(axis); }
    void PlaceChildren(Axis axis) override;

protected:
    explicit LineLayout(Axis direction) : direction(direction) { }
    float ScaleOf(const RectTransform& child, Axis axis) const override;

private:
    struct Slot {
        RectTransform* child;
        SizeWish wish;
        float scale;
    };
    std::vector<Slot> MakeSlots(Axis axis) const;
    void PlaceAlong(const std::vector<Slot>& slots);
    void PlaceAcross(const std::vector<Slot>& slots, Axis axis);

    Axis direction;
    float spacing = 0;
    bool controlsWidth = false, controlsHeight = false;
    bool expandsWidth = false, expandsHeight = false;
    bool countsScale = false; // a child scaled down takes less room, so that neighbours close up
};

class RowLayout : public LineLayout {
public:
    static void Describe(Type<RowLayout>& type);
    RowLayout() : LineLayout(Axis::Horizontal) { }
};

class ColumnLayout : public LineLayout {
public:
    static void Describe(Type<ColumnLayout>& type);
    ColumnLayout() : LineLayout(Axis::Vertical) { }
};

/// Children in cells of one size, row by row.
class GridLayout : public LayoutGroup {
public:
    static void Describe(Type<GridLayout>& type);

    const Vector2& CellSize() const { return cellSize; }
    const Vector2& Spacing() const { return spacing; }
    /// 0: as many as the width holds.
    int Columns() const { return columns; }

    std::optional<SizeWish> Wish(Axis axis) const override;
    bool SizesChildren(Axis) const override { return true; }
    void PlaceChildren(Axis axis) override;

private:
    int ColumnsFor(int count) const;

    Vector2 cellSize { 100, 100 };
    Vector2 spacing;
    int columns = 0;
};

} // namespace engine
