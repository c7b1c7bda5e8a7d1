#include "widgets/AnimationCurvePreinstall.h"

#include "engine/app/App.h"
#include "engine/assets/Assets.h"
#include "engine/types/Type.h"

namespace vistoro {

void AnimationCurvePreinstall::Describe(engine::Type<AnimationCurvePreinstall>& type)
{
    using Curves = AnimationCurvePreinstall;
    type.Base<DataAsset>();
    type.Field("headMoveAnimationCurve", &Curves::headMoveAnimationCurve);
    type.Field("chestMoveAnimationCurve", &Curves::chestMoveAnimationCurve);
    type.Field("heartScaleAnimationCurve", &Curves::heartScaleAnimationCurve);
    type.Field("coinFlyCollectAnimationCurve", &Curves::coinFlyCollectAnimationCurve);
    type.Field("getNewRadarAnimationCurve", &Curves::getNewRadarAnimationCurve);
    type.Field("getNewRadarScaleAnimationCurve", &Curves::getNewRadarScaleAnimationCurve);
    type.Field("getLevelQuestMoveAnimationCurve", &Curves::getLevelQuestMoveAnimationCurve);
    type.Field("newRadarPropTextEffectAnimationCurve", &Curves::newRadarPropTextEffectAnimationCurve);
    type.Field("getLevelQuestMoveEffectAnimationCurve", &Curves::getLevelQuestMoveEffectAnimationCurve);
    type.Field("cameraMoveToItemAnimationCurve", &Curves::cameraMoveToItemAnimationCurve);
    type.Field("cameraScaleToItemAnimationCurve", &Curves::cameraScaleToItemAnimationCurve);
}

engine::Ref<AnimationCurvePreinstall> AnimationCurvePreinstall::Instance()
{
    auto& instance = engine::PerRun<engine::Ref<AnimationCurvePreinstall>>();
    if (!instance) {
        const auto data = engine::Assets::LoadNow<engine::DataAsset>("AnimationCurvePreinstallData");
        instance = dynamic_cast<AnimationCurvePreinstall*>(data.Get());
    }
    return instance;
}

} // namespace vistoro
