#pragma once

#include "engine/assets/DataAsset.h"
#include "engine/types/Curve.h"

namespace vistoro {

/// The movements that several features share, as curves from 0 to 1. They are data, so
/// that how a chest jumps can be tuned without a compiler.
class AnimationCurvePreinstall : public engine::DataAsset {
public:
    static void Describe(engine::Type<AnimationCurvePreinstall>& type);
    static engine::Ref<AnimationCurvePreinstall> Instance(); ///< loaded on first use, and kept

    engine::Curve headMoveAnimationCurve; ///< the marker in the list of chests
    engine::Curve chestMoveAnimationCurve, heartScaleAnimationCurve; ///< a chest that comes to the front
    engine::Curve coinFlyCollectAnimationCurve;
    engine::Curve getNewRadarAnimationCurve, getNewRadarScaleAnimationCurve;
    engine::Curve getLevelQuestMoveAnimationCurve, getLevelQuestMoveEffectAnimationCurve;
    engine::Curve newRadarPropTextEffectAnimationCurve;
    engine::Curve cameraMoveToItemAnimationCurve, cameraScaleToItemAnimationCurve; ///< to a hidden thing
};

} // namespace vistoro
