#include "engine/ui/RectTransform.h"

#include "engine/render/Camera.h"
#include "engine/scene/Object.h"
#include "engine/types/Type.h"
#include "engine/ui/DrawingOrder.h"

namespace engine {

namespace {

struct AnchorPreset {
    std::string_view name;
    Vector2 minimum, maximum;
};

constexpr AnchorPreset Presets[] = {
    { "center", { 0.5f, 0.5f }, { 0.5f, 0.5f } },
    { "left", { 0, 0.5f }, { 0, 0.5f } },
    { "right", { 1, 0.5f }, { 1, 0.5f } },
    { "top", { 0.5f, 1 }, { 0.5f, 1 } },
    { "bottom", { 0.5f, 0 }, { 0.5f, 0 } },
    { "top-left", { 0, 1 }, { 0, 1 } },
    { "top-right", { 1, 1 }, { 1, 1 } },
    { "bottom-left", { 0, 0 }, { 0, 0 } },
    { "bottom-right", { 1, 0 }, { 1, 0 } },
    { "stretch", { 0, 0 }, { 1, 1 } },
    { "top-stretch", { 0, 1 }, { 1, 1 } },
    { "bottom-stretch", { 0, 0 }, { 1, 0 } },
    { "middle-stretch", { 0, 0.5f }, { 1, 0.5f } },
    { "left-stretch", { 0, 0 }, { 0, 1 } },
    { "right-stretch", { 1, 0 }, { 1, 1 } },
    { "center-stretch", { 0.5f, 0 }, { 0.5f, 1 } },
};

template <class V> V ReadAs(const Json& data, V value)
{
    ValueTypeOf<V>().Read(&value, data, {});
    return value;
}

} // namespace

void RectTransform::Describe(Type<RectTransform>& type)
{
    type.Base<Transform>();
}

Ref<RectTransform> RectTransform::Of(const Ref<Object>& object)
{
    return object ? dynamic_cast<RectTransform*>(&object->GetTransform()) : nullptr;
}

Rect RectTransform::ParentArea() const
{
    const auto* parent = dynamic_cast<const RectTransform*>(Parent());
    return parent == nullptr ? Rect() : parent->GetRect();
}

Vector2 RectTransform::AnchorPoint(const Rect& parent) const
{
    return parent.Position() + parent.Size() * (anchorMin + (anchorMax - anchorMin) * pivot);
}

void RectTransform::OnMoved()
{
    isSettled = false;
    DrawingOrder::MarkMoved();
}

void RectTransform::Settle() const
{
    if (isSettled) {
        return;
    }
    const Rect parent = ParentArea();
    const Vector2 size = parent.Size() * (anchorMax - anchorMin) + sizeDelta;
    area = { -size.x * pivot.x, -size.y * pivot.y, size.x, size.y };
    const Vector2 place = AnchorPoint(parent) + anchoredPosition;
    localPosition = { place.x, place.y, localPosition.z };
    isSettled = true;
}

void RectTransform::SetLocalPosition(const Vector3& position)
{
    if (position != LocalPosition()) {
        anchoredPosition = position.XY() - AnchorPoint(ParentArea());
        localPosition = position;
        MarkMoved();
    }
}

void RectTransform::SetAnchors(Vector2 minimum, Vector2 maximum)
{
    if (minimum != anchorMin || maximum != anchorMax) {
        anchorMin = minimum;
        anchorMax = maximum;
        MarkMoved();
    }
}

void RectTransform::SetPivot(Vector2 value)
{
    if (value != pivot) {
        pivot = value;
        MarkMoved();
    }
}

void RectTransform::SetAnchoredPosition(Vector2 value)
{
    if (value != anchoredPosition) {
        anchoredPosition = value;
        MarkMoved();
    }
}

Vector2 RectTransform::AnchoredPositionAt(const Vector3& worldPlace) const
{
    const Transform* parent = Parent();
    return (parent == nullptr ? worldPlace : parent->ToLocal(worldPlace)).XY() - AnchorPoint(ParentArea());
}

void RectTransform::SetSizeDelta(Vector2 value)
{
    if (value != sizeDelta) {
        sizeDelta = value;
        MarkMoved();
    }
}

Vector2 RectTransform::OffsetMin() const
{
    return anchoredPosition - sizeDelta * pivot;
}
Vector2 RectTransform::OffsetMax() const
{
    return anchoredPosition + sizeDelta * (Vector2 { 1, 1 } - pivot);
}

void RectTransform::SetOffsets(Vector2 minimum, Vector2 maximum)
{
    SetSizeDelta(maximum - minimum);
    SetAnchoredPosition(minimum + sizeDelta * pivot);
}

void RectTransform::SetWidth(float width)
{
    SetSizeDelta({ width - ParentArea().width * (anchorMax.x - anchorMin.x), sizeDelta.y });
}

void RectTransform::SetHeight(float height)
{
    SetSizeDelta({ sizeDelta.x, height - ParentArea().height * (anchorMax.y - anchorMin.y) });
}

std::array<Vector3, 4> RectTransform::WorldCorners() const
{
    const Rect area = GetRect();
    return { ToWorld({ area.x, area.y }), ToWorld({ area.x, area.Top() }), ToWorld({ area.Right(), area.Top() }),
        ToWorld({ area.Right(), area.y }) };
}

Vector2 RectTransform::ScreenToLocal(Vector2 pixel) const
{
    return LocalToWorld().Flat().Inverse().Apply(Camera::Interface()->ScreenToWorld(pixel).XY());
}

bool RectTransform::ContainsScreenPoint(Vector2 pixel) const
{
    const Affine place = LocalToWorld().Flat();
    const bool isSquashed = place.xx * place.yy == place.yx * place.xy; // shrunk to nothing, or seen from its edge
    return !isSquashed && GetRect().Contains(ScreenToLocal(pixel));
}

Rect RectTransform::BoundsThrough(const Affine& worldTo) const
{
    const Affine place = worldTo * LocalToWorld().Flat();
    const Rect& own = GetRect();
    const Vector2 first = place.Apply(own.Position());
    Vector2 low = first, high = first;
    for (const Vector2 corner : { Vector2 { own.x, own.Top() }, { own.Right(), own.Top() }, { own.Right(), own.y } }) {
        const Vector2 point = place.Apply(corner);
        low = { std::min(low.x, point.x), std::min(low.y, point.y) };
        high = { std::max(high.x, point.x), std::max(high.y, point.y) };
    }
    return { low.x, low.y, high.x - low.x, high.y - low.y };
}

template <class Change> void RectTransform::ChangeBelow(const Change& change)
{
    GetObject().VisitChildren([&](Object& child) {
        if (auto* rect = dynamic_cast<RectTransform*>(&child.GetTransform())) {
            change(*rect);
        }
    });
}

void RectTransform::Mirror(Axis axis, bool keepPlace, bool withChildren)
{
    if (withChildren) {
        ChangeBelow([axis](RectTransform& child) { child.Mirror(axis, false, true); });
    }
    float Vector2::*const along = axis == Axis::Horizontal ? &Vector2::x : &Vector2::y;
    pivot.*along = 1 - pivot.*along;
    if (!keepPlace) {
        anchoredPosition.*along = -(anchoredPosition.*along);
        const float oldMinimum = anchorMin.*along;
        anchorMin.*along = 1 - anchorMax.*along;
        anchorMax.*along = 1 - oldMinimum;
    }
    MarkMoved();
}

void RectTransform::SwapAxes(bool keepPlace, bool withChildren)
{
    if (withChildren) {
        ChangeBelow([](RectTransform& child) { child.SwapAxes(false, true); });
    }
    std::swap(pivot.x, pivot.y);
    std::swap(sizeDelta.x, sizeDelta.y);
    if (!keepPlace) {
        std::swap(anchoredPosition.x, anchoredPosition.y);
        std::swap(anchorMin.x, anchorMin.y);
        std::swap(anchorMax.x, anchorMax.y);
    }
    MarkMoved();
}

void RectTransform::Read(const Json& data)
{
    if (const Json* anchor = data.Find("anchor")) {
        if (anchor->IsList()) {
            const Vector4 both = ReadAs(*anchor, Vector4());
            SetAnchors({ both.x, both.y }, { both.z, both.w });
        } else {
            const std::string name = anchor->ToText();
            const auto preset = std::find_if(
                std::begin(Presets), std::end(Presets), [&](const auto& known) { return known.name == name; });
            if (preset == std::end(Presets)) {
                throw FormatFailure("there is no anchor '" + name + "'");
            }
            SetAnchors(preset->minimum, preset->maximum);
            sizeDelta = { preset->minimum.x == preset->maximum.x ? sizeDelta.x : 0,
                preset->minimum.y == preset->maximum.y ? sizeDelta.y : 0 };
        }
    }
    if (const Json* value = data.Find("pivot")) {
        SetPivot(ReadAs(*value, pivot));
    }
    if (const Json* size = data.Find("size")) {
        SetSizeDelta(ReadAs(*size, sizeDelta));
    }
    if (const Json* inset = data.Find("inset")) {
        // Only for the stretched axes; the others keep size and position.
        const Vector4 sides = ReadAs(*inset, Vector4());
        Vector2 low = OffsetMin(), high = OffsetMax();
        if (anchorMin.x != anchorMax.x) {
            low.x = sides.x, high.x = -sides.z;
        }
        if (anchorMin.y != anchorMax.y) {
            low.y = sides.y, high.y = -sides.w;
        }
        SetOffsets(low, high);
    }
    if (const Json* position = data.Find("position")) {
        SetAnchoredPosition(ReadAs(*position, anchoredPosition));
    }
    Json rest = Json::Object();
    for (const char* name : { "rotation", "scale" }) {
        if (const Json* value = data.Find(name)) {
            rest.Set(name, *value);
        }
    }
    Transform::Read(rest);
}

void RectTransform::CopyFrom(const Transform& other)
{
    const auto& rect = dynamic_cast<const RectTransform&>(other);
    anchorMin = rect.anchorMin;
    anchorMax = rect.anchorMax;
    pivot = rect.pivot;
    anchoredPosition = rect.anchoredPosition;
    sizeDelta = rect.sizeDelta;
    Transform::CopyFrom(other);
}

} // namespace engine
