/*
 * Converts points between the screen, the world and a rectangle's local space, flips layouts, and
 * measures a text at a font size it doesn't have. Most methods hand straight over to the rectangle
 * or a camera. The two measuring methods differ only in the axis and share one helper, which
 * changes the label for a moment and then puts it back.
 */
#include "core/RectLayoutTool.h"

#include "engine/text/Label.h"
#include "engine/ui/Layout.h"

namespace vistoro {

using engine::Axis;
using engine::Camera;
using engine::RectTransform;
using engine::Ref;
using engine::Vector2;
using engine::Vector3;

namespace {

float MeasureWithFontSize(engine::Label& text, float fontSize, const Ref<RectTransform>& rect, Axis axis)
{
    // The trial size is set on the live label, not on a copy, so its own size has to be kept for
    // the end.
    const float shownSize = text.FontSize();
    text.SetFontSize(fontSize);
    const engine::Object& measured = rect ? rect->GetObject() : text.GetObject();
    const float size = engine::Layout::WishOf(measured, axis).preferred;
    text.SetFontSize(shownSize);
    return size;
}

} // namespace

Vector3 RectLayoutTool::GetScreenPointToWorldPoint(const RectTransform& rect, Vector2 screenPoint)
{
    // Goes by way of local space: from the screen into the rectangle's own coordinates, then out
    // to the world.
    return rect.ToWorld(rect.ScreenToLocal(screenPoint));
}

Vector2 RectLayoutTool::GetScreenPointToLocalPoint(const RectTransform& rect, Vector2 screenPoint)
{
    return rect.ScreenToLocal(screenPoint);
}

Vector2 RectLayoutTool::GetWorldToScreenPoint(const Ref<Camera>& camera, const Vector3& worldPoint)
{
    // An empty reference means the main camera here, but the interface camera in ScreenPointToRay.
    return (camera ? camera : Camera::Main())->WorldToScreen(worldPoint);
}

bool RectLayoutTool::RectangleContainsScreenPoint(const RectTransform& rect, Vector2 screenPoint)
{
    return rect.ContainsScreenPoint(screenPoint);
}

engine::Ray RectLayoutTool::ScreenPointToRay(Vector2 screenPoint, const Ref<Camera>& camera)
{
    return (camera ? camera : Camera::Interface())->ScreenToRay(screenPoint);
}

void RectLayoutTool::FlipLayoutAxis(RectTransform& rect, bool keepPositioning, bool recursive)
{
    rect.SwapAxes(keepPositioning, recursive);
}

void RectLayoutTool::FlipLayoutOnAxis(RectTransform& rect, Axis axis, bool keepPositioning, bool recursive)
{
    rect.Mirror(axis, keepPositioning, recursive);
}

float RectLayoutTool::GetTextPreferredWidthSize(engine::Label& text, float fontSize, const Ref<RectTransform>& rect)
{
    return MeasureWithFontSize(text, fontSize, rect, Axis::Horizontal);
}

float RectLayoutTool::GetTextPreferredHeightSize(engine::Label& text, float fontSize, const Ref<RectTransform>& rect)
{
    return MeasureWithFontSize(text, fontSize, rect, Axis::Vertical);
}

} // namespace vistoro
