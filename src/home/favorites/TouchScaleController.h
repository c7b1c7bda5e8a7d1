#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/PointerEvents.h"

#include <map>

namespace engine {
class RectTransform;
}

namespace vistoro {

/// Lets the player move a large picture with one finger and zoom it with two. It sits on the
/// area through which the picture is seen, and the picture never leaves a gap there: one that
/// is lower than the area stays within its height.
class TouchScaleController : public engine::Component,
                             public engine::PointerDownHandler,
                             public engine::PointerMoveHandler,
                             public engine::PointerUpHandler {
public:
    static void Describe(engine::Type<TouchScaleController>& type);

    void StartTouchScale(const engine::Ref<engine::RectTransform>& picture);
    void StopScale() { IsScaleActive = false; }
    void ContinueScale() { IsScaleActive = true; }

    void OnPointerDown(const engine::PointerEvent& event) override;
    void OnPointerMove(const engine::PointerEvent& event) override;
    void OnPointerUp(const engine::PointerEvent& event) override { fingers.erase(event.pointer); }
    void OnUpdate() override;

private:
    struct Finger {
        engine::Vector2 pos, delta; ///< pixels; what it has moved since the last frame
    };
    void Pan(engine::Vector3 way);
    void Zoom(const Finger& one, const Finger& two);
    static engine::Vector3 ToWorld(engine::Vector2 movement);

    engine::Ref<engine::RectTransform> rectMap; ///< the picture
    std::map<int, Finger> fingers; ///< by id; only those that went down here
    bool IsScaleActive = false;
    float minScale = 1, maxScale = 2;
    float defMinScale = 1; ///< the picture never gets smaller than this
    float moveMinimumDistance = 0.03f; ///< centimetres: less is no movement yet
    float moveMinimumDistanceResult = 0; ///< the same in pixels
};

} // namespace vistoro
