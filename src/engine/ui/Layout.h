#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/RectTransform.h"

#include <array>
#include <optional>

namespace engine {

/// What something would like to measure along one axis.
struct SizeWish {
    float minimum = 0;
    float preferred = 0;
};

/// Gives rectangles their size and place by what is in them. It runs once a frame,
/// before drawing, and only where a size, a child or a wish has changed. Widths come
/// first, from the outside in, then heights, because the height of a text follows
/// from its width.
class Layout {
public:
    /// Lays out the object and all below it at once: sizes and places can be read
    /// in the next line. Works on inactive objects too.
    static void Rebuild(const Ref<Object>& object);
    /// The same, but only where something on this very object is due.
    static void Settle(const Ref<Object>& object);
    /// Something on the object would like another size from now on.
    static void MarkChanged(const Object& object);

    /// By the wishes of its layout parts and graphics. The height goes by the current width.
    static SizeWish WishOf(const Object& object, Axis axis);
    /// What the object will measure once it is laid out, unless its parent sizes it.
    static float SizeOf(const RectTransform& rect, Axis axis);
    static float PreferredWidth(const Object& object) { return WishOf(object, Axis::Horizontal).preferred; }
    static float PreferredHeight(const Object& object) { return WishOf(object, Axis::Vertical).preferred; }

    static void RunDue(); ///< step 8 of a frame

private:
    static void Arrange(Object& object, Axis axis, bool isSizedByParent);
};

/// A component that takes part in layout: it sizes its own object, places the
/// children, or has a wish. Disabling or removing it leaves everything as it is.
class LayoutPart : public Component {
public:
    static void Describe(Type<LayoutPart>& type);

    void OnEnable() override;
    void OnDisable() override;
    void OnChildrenChanged() override { MarkChanged(); }

    /// The size this part gives its own object, if it does.
    virtual std::optional<float> OwnSize(Axis) const { return {}; }
    /// What the object would like to measure to hold its children, if they count.
    virtual std::optional<SizeWish> Wish(Axis) const { return {}; }
    /// Whether the children's sizes come from here.
    virtual bool SizesChildren(Axis) const { return false; }
    virtual void PlaceChildren(Axis) { }

    RectTransform& GetRectTransform() const { return static_cast<RectTransform&>(GetTransform()); }

protected:
    void MarkChanged() { isDue = true; }
    /// For setters: takes the value over and asks for layout when it is new.
    template <class T> void Change(T& member, const T& value)
    {
        if (member != value) {
            member = value;
            MarkChanged();
        }
    }

    /// All sizes that this part's work on an axis goes by, mixed into one number.
    virtual std::size_t SizesOn(Axis axis) const;
    /// Grows whenever one of them may have changed.
    virtual std::uint32_t Versions() const { return GetTransform().Version(); }

private:
    friend class Layout;
    bool IsDue();

    bool isDue = true;
    // What the last layout went by. The versions show quickly that nothing has moved;
    // the sizes decide, since moving alone changes no layout.
    std::uint32_t seenVersions = 0;
    std::array<std::size_t, 2> seenSizes {};
};

/// Overrules what an object would like to measure, or takes it out of its parent's layout.
class LayoutElement : public LayoutPart {
public:
    static void Describe(Type<LayoutElement>& type);
    void OnDisable() override;

    static constexpr float NoWish = -1;

    bool IsIgnored() const { return ignored; }
    float MinimumSize(Axis axis) const { return axis == Axis::Horizontal ? minimumWidth : minimumHeight; }
    float PreferredSize(Axis axis) const { return axis == Axis::Horizontal ? preferredWidth : preferredHeight; }

private:
    bool ignored = false;
    float minimumWidth = NoWish, minimumHeight = NoWish;
    float preferredWidth = NoWish, preferredHeight = NoWish;
};

} // namespace engine
