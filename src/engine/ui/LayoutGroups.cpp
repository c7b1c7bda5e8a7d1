#include "engine/ui/LayoutGroups.h"

#include "engine/text/Texts.h"
#include "engine/types/Type.h"

#include <algorithm>
#include <cmath>

namespace engine {

void LayoutGroup::Describe(Type<LayoutGroup>& type)
{
    type.Base<LayoutPart>();
    type.Field("insets", &LayoutGroup::insets);
    type.Field("align", &LayoutGroup::alignment);
    type.Field("reversed", &LayoutGroup::reversed);
    type.Field("keepsOrder", &LayoutGroup::keepsOrder);
}

bool LayoutGroup::RunsLeft() const
{
    return !keepsOrder && Texts::IsRightToLeft();
}

std::vector<RectTransform*> LayoutGroup::LaidOutChildren() const
{
    std::vector<RectTransform*> children;
    GetObject().VisitChildren([&](Object& child) {
        auto* rect = dynamic_cast<RectTransform*>(&child.GetTransform());
        if (rect == nullptr || !child.IsActive()) {
            return;
        }
        const Ref<LayoutElement> element = child.GetComponent<LayoutElement>();
        if (!element || !element->IsEnabled() || !element->IsIgnored()) {
            children.push_back(rect);
        }
    });
    if (reversed) {
        std::reverse(children.begin(), children.end());
    }
    return children;
}

std::size_t LayoutGroup::SizesOn(Axis axis) const
{
    constexpr std::size_t Mix = 1099511628211u;
    std::size_t sizes = LayoutPart::SizesOn(axis) + RunsLeft();
    GetObject().VisitChildren([&](const Object& child) {
        if (const auto* rect = dynamic_cast<const RectTransform*>(&child.GetTransform())) {
            const Vector2 size = rect->Size() * ScaleOf(*rect, axis);
            sizes = sizes * Mix ^ std::hash<float>()(axis == Axis::Horizontal ? size.x : size.y);
        }
    });
    return sizes;
}

std::uint32_t LayoutGroup::Versions() const
{
    std::uint32_t versions = LayoutPart::Versions() + RunsLeft();
    GetObject().VisitChildren([&](const Object& child) { versions += child.GetTransform().Version(); });
    return versions;
}

float LayoutGroup::SpaceInside(Axis axis) const
{
    const Vector2 size = GetRectTransform().Size();
    return (axis == Axis::Horizontal ? size.x : size.y) - InsetsOn(axis);
}

float LayoutGroup::AlignmentOn(Axis axis) const
{
    const int place = static_cast<int>(alignment); // row by row, from the upper left
    return static_cast<float>(axis == Axis::Horizontal ? place % 3 : place / 3) / 2;
}

void LayoutGroup::Place(RectTransform& child, Axis axis, float start, float size) const
{
    Vector2 anchorMin = child.AnchorMin(), anchorMax = child.AnchorMax();
    Vector2 sizeDelta = child.SizeDelta(), position = child.AnchoredPosition();
    const float room = size * ScaleOf(child, axis);
    if (axis == Axis::Horizontal) {
        anchorMin.x = anchorMax.x = 0;
        sizeDelta.x = size;
        const float left = RunsLeft() ? GetRectTransform().Size().x - start - room : start;
        position.x = left + room * child.Pivot().x;
    } else {
        anchorMin.y = anchorMax.y = 1;
        sizeDelta.y = size;
        position.y = -start - room * (1 - child.Pivot().y);
    }
    if (anchorMin != child.AnchorMin() || anchorMax != child.AnchorMax()) {
        child.SetAnchors(anchorMin, anchorMax);
    }
    child.SetSizeDelta(sizeDelta);
    child.SetAnchoredPosition(position);
}

void LineLayout::Describe(Type<LineLayout>& type)
{
    type.Base<LayoutGroup>();
    type.Field("spacing", &LineLayout::spacing);
    type.Field("controlsWidth", &LineLayout::controlsWidth);
    type.Field("controlsHeight", &LineLayout::controlsHeight);
    type.Field("expandsWidth", &LineLayout::expandsWidth);
    type.Field("expandsHeight", &LineLayout::expandsHeight);
    type.Field("countsScale", &LineLayout::countsScale);
}

float LineLayout::ScaleOf(const RectTransform& child, Axis axis) const
{
    const Vector3& scale = child.LocalScale();
    return !countsScale ? 1 : axis == Axis::Horizontal ? scale.x : scale.y;
}

std::vector<LineLayout::Slot> LineLayout::MakeSlots(Axis axis) const
{
    std::vector<Slot> slots;
    for (RectTransform* child : LaidOutChildren()) {
        SizeWish wish;
        if (Controls(axis)) {
            wish = Layout::WishOf(child->GetObject(), axis);
        } else {
            wish.minimum = wish.preferred = Layout::SizeOf(*child, axis);
        }
        slots.push_back({ child, wish, ScaleOf(*child, axis) });
    }
    return slots;
}

std::optional<SizeWish> LineLayout::Wish(Axis axis) const
{
    const std::vector<Slot> slots = MakeSlots(axis);
    SizeWish wish;
    for (const Slot& slot : slots) {
        const SizeWish own { slot.wish.minimum * slot.scale, slot.wish.preferred * slot.scale };
        if (axis == direction) {
            wish.minimum += own.minimum;
            wish.preferred += own.preferred;
        } else {
            wish.minimum = std::max(wish.minimum, own.minimum);
            wish.preferred = std::max(wish.preferred, own.preferred);
        }
    }
    const float gaps = axis == direction && !slots.empty() ? spacing * static_cast<float>(slots.size() - 1) : 0;
    const float around = InsetsOn(axis) + gaps;
    return SizeWish { std::max(0.0f, wish.minimum + around), std::max(0.0f, wish.preferred + around) };
}

void LineLayout::PlaceChildren(Axis axis)
{
    const std::vector<Slot> slots = MakeSlots(axis);
    if (slots.empty()) {
        return;
    }
    if (axis == direction) {
        PlaceAlong(slots);
    } else {
        PlaceAcross(slots, axis);
    }
}

void LineLayout::PlaceAlong(const std::vector<Slot>& slots)
{
    const float count = static_cast<float>(slots.size());
    const float room = SpaceInside(direction) - spacing * (count - 1);
    float minimum = 0, preferred = 0;
    for (const Slot& slot : slots) {
        minimum += slot.wish.minimum * slot.scale;
        preferred += slot.wish.preferred * slot.scale;
    }
    // From 0, all at their smallest, to 1, all as they like.
    const float ease =
        preferred > room && preferred > minimum ? std::clamp((room - minimum) / (preferred - minimum), 0.0f, 1.0f) : 1;
    const float left = room - (minimum + (preferred - minimum) * ease);
    const float share = Expands(direction) && left > 0 ? left / count : 0;

    float start = InsetBefore(direction) + (share > 0 ? 0 : left * AlignmentOn(direction));
    for (const Slot& slot : slots) {
        float size = slot.wish.minimum + (slot.wish.preferred - slot.wish.minimum) * ease;
        float margin = share * AlignmentOn(direction);
        const float taken = size * slot.scale + share;
        if (Controls(direction) && slot.scale > 0) {
            size += share / slot.scale;
            margin = 0;
        }
        Place(*slot.child, direction, start + margin, size);
        start += taken + spacing;
    }
}

void LineLayout::PlaceAcross(const std::vector<Slot>& slots, Axis axis)
{
    const float room = SpaceInside(axis);
    for (const Slot& slot : slots) {
        float size = slot.wish.preferred;
        if (Controls(axis)) {
            size = Expands(axis) ? std::max(room, slot.wish.minimum)
                                 : std::clamp(room, slot.wish.minimum, slot.wish.preferred);
        }
        Place(*slot.child, axis, InsetBefore(axis) + (room - size * slot.scale) * AlignmentOn(axis), size);
    }
}

void RowLayout::Describe(Type<RowLayout>& type)
{
    type.Base<LineLayout>();
}

void ColumnLayout::Describe(Type<ColumnLayout>& type)
{
    type.Base<LineLayout>();
}

void GridLayout::Describe(Type<GridLayout>& type)
{
    type.Base<LayoutGroup>();
    type.Field("cellSize", &GridLayout::cellSize);
    type.Field("spacing", &GridLayout::spacing);
    type.Field("columns", &GridLayout::columns);
}

int GridLayout::ColumnsFor(int count) const
{
    int fitting = columns;
    if (columns <= 0) {
        const float step = cellSize.x + spacing.x;
        constexpr float Tolerance = 0.01f; // a width made for three cells holds three
        fitting = step <= 0 ? count : static_cast<int>((SpaceInside(Axis::Horizontal) + spacing.x + Tolerance) / step);
    }
    return std::clamp(fitting, 1, std::max(1, count));
}

namespace {

float LengthOf(int cells, float size, float spacing)
{
    return cells == 0 ? 0 : static_cast<float>(cells) * (size + spacing) - spacing;
}

} // namespace

std::optional<SizeWish> GridLayout::Wish(Axis axis) const
{
    const int count = static_cast<int>(LaidOutChildren().size());
    float length = 0;
    if (axis == Axis::Horizontal) {
        length = LengthOf(columns > 0 ? std::min(columns, count) : count, cellSize.x, spacing.x);
    } else {
        const int across = ColumnsFor(count);
        length = LengthOf((count + across - 1) / across, cellSize.y, spacing.y);
    }
    length = std::max(0.0f, length + InsetsOn(axis));
    return SizeWish { axis == Axis::Horizontal && columns <= 0 ? std::min(length, cellSize.x + InsetsOn(axis)) : length,
        length };
}

void GridLayout::PlaceChildren(Axis axis)
{
    const std::vector<RectTransform*> children = LaidOutChildren();
    const int count = static_cast<int>(children.size());
    const int across = ColumnsFor(count);
    const bool isRow = axis == Axis::Horizontal;
    const float size = isRow ? cellSize.x : cellSize.y, gap = isRow ? spacing.x : spacing.y;
    const float length = LengthOf(isRow ? across : (count + across - 1) / across, size, gap);
    const float start = InsetBefore(axis) + (SpaceInside(axis) - length) * AlignmentOn(axis);
    for (int i = 0; i < count; ++i) {
        const int cell = isRow ? i % across : i / across;
        Place(*children[i], axis, start + static_cast<float>(cell) * (size + gap), size);
    }
}

} // namespace engine
