#include "engine/ui/RectTransform.h"

#include "engine/render/Camera.h"
#include "engine/scene/Object.h"
#include "engine/types/Type.h"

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

Vector2 RectTransform::ParentSize() const
{
    const auto* parent = dynamic_cast<const RectTransform*>(Parent());
    return parent == nullptr ? Vector2() : parent->GetRect().Size();
}

Vector2 RectTransform::AnchorPoint() const
{
    const auto* parent = dynamic_cast<const RectTransform*>(Parent());
    if (parent == nullptr) {
        return {};
    }
    const Rect area = parent->GetRect();
    return area.Position() + area.Size() * (anchorMin + (anchorMax - anchorMin) * pivot);
}

void RectTransform::Settle() const
{
    if (!isPlaced) {
        const Vector2 place = AnchorPoint() + anchoredPosition;
        localPosition = { place.x, place.y, localPosition.z };
        isPlaced = true;
    }
}

void RectTransform::SetLocalPosition(const Vector3& position)
{
    anchoredPosition = position.XY() - AnchorPoint();
    if (position != LocalPosition()) {
        localPosition = position;
        MarkMoved();
    }
}

void RectTransform::SetAnchors(Vector2 minimum, Vector2 maximum)
{
    anchorMin = minimum;
    anchorMax = maximum;
    MarkMoved();
}

void RectTransform::SetPivot(Vector2 value)
{
    pivot = value;
    MarkMoved();
}

void RectTransform::SetAnchoredPosition(Vector2 value)
{
    if (value != anchoredPosition) {
        anchoredPosition = value;
        MarkMoved();
    }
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
    sizeDelta = maximum - minimum;
    anchoredPosition = minimum + sizeDelta * pivot;
    MarkMoved();
}

Rect RectTransform::GetRect() const
{
    const Vector2 size = ParentSize() * (anchorMax - anchorMin) + sizeDelta;
    return { -size.x * pivot.x, -size.y * pivot.y, size.x, size.y };
}

void RectTransform::SetWidth(float width)
{
    SetSizeDelta({ width - ParentSize().x * (anchorMax.x - anchorMin.x), sizeDelta.y });
}
void RectTransform::SetHeight(float height)
{
    SetSizeDelta({ sizeDelta.x, height - ParentSize().y * (anchorMax.y - anchorMin.y) });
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
    return GetRect().Contains(ScreenToLocal(pixel));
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
