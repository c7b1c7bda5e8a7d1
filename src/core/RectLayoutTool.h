#pragma once

#include "engine/render/Camera.h"
#include "engine/ui/RectTransform.h"

namespace engine {
class Label;
}

namespace vistoro {

/// The ways between the screen, the world and the rectangles of views, and the
/// measuring of texts. Screen points are in pixels from the lower left.
class RectLayoutTool {
public:
    static engine::Vector3 GetScreenPointToWorldPoint(const engine::RectTransform& rect, engine::Vector2 screenPoint);
    static engine::Vector2 GetScreenPointToLocalPoint(const engine::RectTransform& rect, engine::Vector2 screenPoint);
    /// Through the camera of the level picture when none is given.
    static engine::Vector2 GetWorldToScreenPoint(
        const engine::Ref<engine::Camera>& camera, const engine::Vector3& worldPoint);
    static bool RectangleContainsScreenPoint(const engine::RectTransform& rect, engine::Vector2 screenPoint);
    /// Through the camera of the views when none is given.
    static engine::Ray ScreenPointToRay(engine::Vector2 screenPoint, const engine::Ref<engine::Camera>& camera = {});

    /// Swaps width and height, with all that belongs to them.
    static void FlipLayoutAxis(engine::RectTransform& rect, bool keepPositioning, bool recursive);
    /// Mirrors the layout: what hung from the left hangs from the right.
    static void FlipLayoutOnAxis(engine::RectTransform& rect, engine::Axis axis, bool keepPositioning, bool recursive);

    /// What `rect` would like to measure if the text had this font size; without a
    /// rectangle, the text itself.
    static float GetTextPreferredWidthSize(
        engine::Label& text, float fontSize, const engine::Ref<engine::RectTransform>& rect = {});
    static float GetTextPreferredHeightSize(
        engine::Label& text, float fontSize, const engine::Ref<engine::RectTransform>& rect = {});
};

} // namespace vistoro
