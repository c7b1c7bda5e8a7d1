#pragma once

#include "core/GameTypes.h"
#include "engine/scene/Component.h"
#include "engine/types/Callback.h"
#include "engine/types/Curve.h"

#include <vector>

namespace engine {
class CanvasGroup;
class Image;
class Label;
class Sprite;
} // namespace engine

namespace vistoro {

/// The picture of a bought prop. It pops up and flies to the prop's button, which shows the
/// count from before the purchase until then. Without a button it rises and fades.
class GameItem : public engine::Component {
public:
    static void Describe(engine::Type<GameItem>& type);

    /// `getCount`: how many were bought. The action runs at the very end.
    void Show(const engine::Ref<engine::Object>& flyTarget, PropsType type,
        const engine::Ref<engine::Sprite>& sprite, int getCount, engine::Action complete);

private:
    void OnPoppedUp();
    void FlyTarget();
    void OnArrived();
    void UpMove();

    engine::Ref<engine::Object> flyTarget;
    PropsType type {};
    engine::Action complete;

    engine::Ref<engine::Label> text; ///< the count, beside the icon
    engine::Ref<engine::Label> upMoveText; ///< the same, floating up on arrival
    engine::Ref<engine::Image> mainImage;
    engine::Ref<engine::Object> ob; ///< all that moves
    engine::Ref<engine::Object> up, textUp; ///< where the icon and the floating count rise to
    engine::Ref<engine::CanvasGroup> canvasGroup;
    engine::Ref<engine::Object> trailer, blast; ///< sparks: in flight, on arrival
    std::vector<engine::Vector3> controlPoints; ///< see `CurveUtil`: in the box between start and end
    engine::Curve animationCurveScale, flyAnimationCurve, flyAnimationScaleCurve, upMoveAnimationCurve,
        upMoveFadeAnimationCurve, moveTextAnimationCurve;
};

} // namespace vistoro
