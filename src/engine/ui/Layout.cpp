/*
 * Gives objects in views their sizes and places, from the parts on them down to their children.
 * Parts become due through MarkChanged or because IsDue sees a new size. RunDue climbs from a due
 * part to the outermost object concerned and rebuilds from there, first the widths, then the
 * heights, as a height may depend on a width. Arrange ends by noting the sizes it left, which
 * IsDue compares with later.
 */
#include "engine/ui/Layout.h"

#include "engine/app/App.h"
#include "engine/types/Type.h"
#include "engine/ui/Graphic.h"

#include <algorithm>

namespace engine {

namespace {

struct LayoutState {
    std::vector<Ref<LayoutPart>> parts; // the running ones
};

float On(Axis axis, Vector2 size)
{
    return axis == Axis::Horizontal ? size.x : size.y;
}

/// The enabled parts of an object, also while it is inactive.
template <class Visit> void VisitParts(const Object& object, const Visit& visit)
{
    for (const auto& component : object.Components()) {
        if (auto* part = dynamic_cast<LayoutPart*>(component.get()); part != nullptr) {
            if (part->Exists() && part->IsEnabled()) {
                visit(*part);
            }
        }
    }
}

bool HasParts(const Object& object)
{
    bool found = false;
    VisitParts(object, [&](const LayoutPart&) { found = true; });
    return found;
}

bool SizesChildren(const Object& object, Axis axis)
{
    bool sizes = false;
    VisitParts(object, [&](const LayoutPart& part) { sizes |= part.SizesChildren(axis); });
    return sizes;
}

bool IsIgnored(const Object& object)
{
    const Ref<LayoutElement> element = object.GetComponent<LayoutElement>();
    return element && element->IsEnabled() && element->IsIgnored();
}

void SetSize(RectTransform& rect, Axis axis, float size)
{
    if (axis == Axis::Horizontal) {
        rect.SetWidth(size);
    } else {
        rect.SetHeight(size);
    }
}

/// What the graphics on the object would like to measure.
float GraphicWish(const Object& object, Axis axis)
{
    float size = 0;
    for (const auto& component : object.Components()) {
        const auto* graphic = dynamic_cast<const Graphic*>(component.get());
        if (graphic != nullptr && graphic->Exists() && graphic->IsEnabled()) {
            // A height is asked for at the present width, which the horizontal pass must have set
            // before.
            size = std::max(size,
                axis == Axis::Horizontal ? graphic->PreferredSize().x
                                         : graphic->PreferredHeight(graphic->GetRectTransform().Size().x));
        }
    }
    return size;
}

/// The outermost object whose layout may change when this one's does.
Object& RootOf(Object& object)
{
    Object* root = &object;
    // The climb ends at the first parent without enabled parts: where A and C have some and B
    // between them has none, a change in C rebuilds from C, not from A.
    for (Ref<Object> parent = object.Parent(); parent && HasParts(*parent); parent = parent->Parent()) {
        root = parent.Get();
    }
    return *root;
}

} // namespace

SizeWish Layout::WishOf(const Object& object, Axis axis)
{
    std::optional<SizeWish> wish;
    const LayoutElement* element = nullptr;
    VisitParts(object, [&](const LayoutPart& part) {
        if (const auto more = part.Wish(axis)) {
            // Merged value by value: minimum 10, preferred 50 and minimum 20, preferred 40 make 20
            // and 50.
            wish = wish
                ? SizeWish { std::max(wish->minimum, more->minimum), std::max(wish->preferred, more->preferred) }
                : *more;
        }
        if (const auto* found = dynamic_cast<const LayoutElement*>(&part)) {
            element = found;
        }
    });
    // Below 0 stands for not set, for the minimum too; 0 is a real size.
    const bool isOverruled = element != nullptr && element->PreferredSize(axis) >= 0;
    if (!wish) {
        // A picture behind a row or column has no say in its size.
        wish = SizeWish { 0, isOverruled ? 0 : GraphicWish(object, axis) };
    }
    if (isOverruled) {
        wish->preferred = element->PreferredSize(axis);
    }
    if (element != nullptr && element->MinimumSize(axis) >= 0) {
        wish->minimum = element->MinimumSize(axis);
    }
    // The minimum wins: a preferred 30 with a minimum of 80 ends as 80.
    wish->preferred = std::max(wish->preferred, wish->minimum);
    return *wish;
}

float Layout::SizeOf(const RectTransform& rect, Axis axis)
{
    std::optional<float> size;
    VisitParts(rect.GetObject(), [&](const LayoutPart& part) {
        // The first part with an answer wins; without any, the present size stays.
        if (!size) {
            size = part.OwnSize(axis);
        }
    });
    return size ? *size : On(axis, rect.Size());
}

void Layout::Arrange(Object& object, Axis axis, bool isSizedByParent)
{
    auto* rect = dynamic_cast<RectTransform*>(&object.GetTransform());
    if (rect == nullptr) {
        return;
    }
    // A size given by the parent's PlaceChildren must stay, so only other objects work out their
    // own.
    if (!isSizedByParent) {
        SetSize(*rect, axis, SizeOf(*rect, axis));
    }
    // Before the children's turn, as they place their own children within the size they get here.
    VisitParts(object, [&](LayoutPart& part) { part.PlaceChildren(axis); });
    const bool sizesChildren = SizesChildren(object, axis);
    object.VisitChildren([&](Object& child) {
        if (child.IsActive()) {
            Arrange(child, axis, sizesChildren && !IsIgnored(child));
        }
    });
    // Last, so that sizes and marks that come from this pass itself do not make the part due
    // again.
    VisitParts(object, [&](LayoutPart& part) {
        part.seenSizes[static_cast<int>(axis)] = part.SizesOn(axis);
        part.seenVersions = part.Versions();
        part.isDue = false;
    });
}

void Layout::Rebuild(const Ref<Object>& object)
{
    const Ref<Object> parent = object->Parent();
    for (const Axis axis : { Axis::Horizontal, Axis::Vertical }) {
        // The parent is not rebuilt here, so a size that it has given the object is kept.
        Arrange(*object, axis, parent && SizesChildren(*parent, axis) && !IsIgnored(*object));
    }
}

void Layout::Settle(const Ref<Object>& object)
{
    bool isDue = false;
    VisitParts(*object, [&](LayoutPart& part) { isDue |= part.IsDue(); });
    if (isDue) {
        Rebuild(object);
    }
}

void Layout::MarkChanged(const Object& object)
{
    const auto mark = [](LayoutPart& part) { part.isDue = true; };
    VisitParts(object, mark);
    // The parent may go by the object's wish. Marking one level is enough, as RootOf climbs the
    // rest when the rebuild comes.
    if (const Object* parent = object.ParentInTree()) {
        VisitParts(*parent, mark);
    }
}

void Layout::RunDue()
{
    // A size may follow from another one that follows from a third; what is not
    // settled by then goes on in the next frame.
    constexpr int MostRounds = 4;
    std::vector<Ref<LayoutPart>>& parts = PerRun<LayoutState>().parts;
    bool isSettled = false;
    for (int round = 0; round < MostRounds && !isSettled; ++round) {
        isSettled = true;
        for (const Ref<LayoutPart>& part : parts) {
            // A rebuild clears the marks of the active parts it reaches, so several due ones in
            // one tree cost a single rebuild in a round.
            if (part && part->IsDue()) {
                Rebuild(&RootOf(part->GetObject()));
                isSettled = false;
            }
        }
    }
}

void LayoutPart::Describe(Type<LayoutPart>& type)
{
    type.Base<Component>();
}

void LayoutPart::OnEnable()
{
    if (!RectTransform::Of(&GetObject())) {
        throw InvalidOperation("Layout works in views only, not on '" + GetObject().Path() + "'");
    }
    isDue = true;
    PerRun<LayoutState>().parts.emplace_back(this);
}

void LayoutPart::OnDisable()
{
    std::erase_if(PerRun<LayoutState>().parts, [this](const Ref<LayoutPart>& part) { return !part || part == this; });
}

std::size_t LayoutPart::SizesOn(Axis axis) const
{
    return std::hash<float>()(On(axis, GetRectTransform().Size()));
}

bool LayoutPart::IsDue()
{
    if (isDue) {
        return true;
    }
    const std::uint32_t versions = Versions();
    if (versions == seenVersions) {
        return false;
    }
    // New versions alone do not make the part due, only another size. Arrange stores by the axis's
    // number, so Axis::Horizontal must be 0 and Axis::Vertical 1.
    isDue = SizesOn(Axis::Horizontal) != seenSizes[0] || SizesOn(Axis::Vertical) != seenSizes[1];
    // Noted also when the sizes are the same, so that the next call can stop at the versions.
    seenVersions = versions;
    return isDue;
}

void LayoutElement::Describe(Type<LayoutElement>& type)
{
    type.Base<LayoutPart>();
    type.Field("ignored", &LayoutElement::ignored);
    type.Field("minimumWidth", &LayoutElement::minimumWidth);
    type.Field("minimumHeight", &LayoutElement::minimumHeight);
    type.Field("width", &LayoutElement::preferredWidth);
    type.Field("height", &LayoutElement::preferredHeight);
}

// The base class only takes the part off the list and marks nothing, so this has to.
void LayoutElement::OnDisable()
{
    Layout::MarkChanged(GetObject()); // the parent goes by the object's own wishes again
    LayoutPart::OnDisable();
}

} // namespace engine
