#pragma once

#include "engine/scene/Transform.h"

#include <array>

namespace engine {

class Object;

enum class Axis { Horizontal, Vertical };

/// The place of an object in a view: a rectangle, hung from its parent's one.
///
/// Anchors are two points of the parent's rectangle, from 0 to 1. The size is what
/// the rectangle has beyond the distance of its anchors, and the anchored position
/// is where the pivot sits relative to the anchors (at the pivot's fraction between
/// them). With both anchors in one point, size is simply the size.
///
/// Units are those of the canvas: the screen is 1080 wide.
class RectTransform : public Transform {
public:
    static void Describe(Type<RectTransform>& type);
    /// The object's rectangle, or empty for objects of the world.
    static Ref<RectTransform> Of(const Ref<Object>& object);

    const Vector2& AnchorMin() const { return anchorMin; }
    const Vector2& AnchorMax() const { return anchorMax; }
    const Vector2& Pivot() const { return pivot; }
    const Vector2& AnchoredPosition() const { return anchoredPosition; }
    const Vector2& SizeDelta() const { return sizeDelta; }
    void SetAnchors(Vector2 minimum, Vector2 maximum);
    void SetPivot(Vector2 value);
    void SetAnchoredPosition(Vector2 value);
    Vector2 AnchoredPositionAt(const Vector3& worldPlace) const; ///< where the pivot would be there
    void SetSizeDelta(Vector2 value);
    /// Distances of the corners from their anchors: lower left, upper right.
    Vector2 OffsetMin() const;
    Vector2 OffsetMax() const;
    void SetOffsets(Vector2 minimum, Vector2 maximum);

    /// The rectangle in its own space: the pivot is at (0, 0). Works on inactive objects too.
    const Rect& GetRect() const
    {
        Settle();
        return area;
    }
    Vector2 Size() const { return GetRect().Size(); }
    /// Sets width or height and keeps the anchors.
    void SetWidth(float width);
    void SetHeight(float height);

    /// Lower left, upper left, upper right, lower right.
    std::array<Vector3, 4> WorldCorners() const;
    bool ContainsScreenPoint(Vector2 pixel) const;
    /// The screen point on this rectangle's plane, in its own space.
    Vector2 ScreenToLocal(Vector2 pixel) const;
    /// What surrounds the rectangle, upright, in the space that `worldTo` leads to.
    Rect BoundsThrough(const Affine& worldTo) const;

    /// Mirrors the layout along an axis: what hung from the left hangs from the right.
    /// `keepPlace` leaves this rectangle's own anchors and position as they are.
    void Mirror(Axis axis, bool keepPlace, bool withChildren);
    /// Swaps width and height, and with them pivot, anchors and position.
    void SwapAxes(bool keepPlace, bool withChildren);

    void SetLocalPosition(const Vector3& position) override;
    /// Besides `Transform`'s members: "anchor" (a name such as "top-left", "center",
    /// "stretch", "top-stretch", or [minX, minY, maxX, maxY]), "pivot", "size",
    /// "position" from the anchor, and for stretched sides "inset": [left, bottom, right, top].
    void Read(const Json& data) override;
    void CopyFrom(const Transform& other) override;
    std::unique_ptr<Transform> MakeForChild() const override { return std::make_unique<RectTransform>(); }
    std::unique_ptr<Transform> MakeForSibling() const override { return std::make_unique<RectTransform>(); }

private:
    void OnMoved() override;
    void Settle() const override;
    Rect ParentArea() const; ///< empty for roots and below objects of the world
    Vector2 AnchorPoint(const Rect& parent) const; ///< of the pivot, in the parent's space
    template <class Change> void ChangeBelow(const Change& change);

    Vector2 anchorMin { 0.5f, 0.5f }, anchorMax { 0.5f, 0.5f }, pivot { 0.5f, 0.5f };
    Vector2 anchoredPosition, sizeDelta { 100, 100 };
    // Worked out on demand and kept until this place or one above it changes.
    mutable Rect area;
    mutable bool isSettled = false;
};

} // namespace engine
