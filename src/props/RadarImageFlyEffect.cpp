#include "props/RadarImageFlyEffect.h"

#include "core/EventMgr.h"
#include "core/MusicManager.h"
#include "core/ViewAttribute.h"
#include "core/ViewVeil.h"
#include "engine/text/Label.h"
#include "engine/types/Format.h"
#include "engine/types/Type.h"
#include "props/NewRadarManager.h"
#include "props/NewRadarProp.h"
#include "props/PropBar.h"
#include "widgets/CurveUtil.h"
#include "widgets/PropButtonEvents.h"

namespace vistoro {

using engine::Ref;

namespace {

constexpr float PopUpSeconds = 0.35f, FlightSeconds = 0.6f;
constexpr double SecondsToLook = 1.2;

} // namespace

void RadarImageFlyEffect::Describe(engine::Type<RadarImageFlyEffect>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/NewRadar/RadarImageFlyEffect"));
    type.Field("bgImage", &RadarImageFlyEffect::bgImage);
    type.Field("mainImageTransform", &RadarImageFlyEffect::mainImageTransform);
    type.Field("levelText", &RadarImageFlyEffect::levelText);
    type.Field("flyCenter", &RadarImageFlyEffect::flyCenter);
    type.Field("effect", &RadarImageFlyEffect::effect);
    type.Field("animationCurve", &RadarImageFlyEffect::animationCurve);
}

void RadarImageFlyEffect::OnShow(const ViewDatas&)
{
    const Ref<PropBar> bar = PropBar::GetRadarProp();
    if (!bar || !bar->Button(PropType::NewRadarProp)) {
        CloseSelf(); // nowhere to fly to
        return;
    }
    levelText->SetText(engine::Format("LV.{}", NewRadarManager::Current()->NewRadarLevel() + 1));
    StartRoutine(Fly(bar));
}

engine::Task<> RadarImageFlyEffect::Fly(Ref<PropBar> bar)
{
    mainImageTransform->GetTransform().SetLocalScale({ 0, 0, 1 });
    engine::ScaleTo(mainImageTransform, 1, PopUpSeconds).SetEase(animationCurve);
    MusicManager::Instance()->PlayEffectMusic(ESoundType::leida_unlock);
    co_await engine::Seconds(SecondsToLook);

    effect->SetActive(false);
    levelText->GetObject().SetActive(false); // the button has its own, and says when it is new
    bgImage->Dim(0, FlightSeconds);
    engine::ScaleTo(mainImageTransform, 0.3f, FlightSeconds);
    const engine::Vector3 goal = bar->GetWorldSpacePosition(PropType::NewRadarProp);
    const CurveUtil::Points way = CurveUtil::GetBezierPoints(
        { mainImageTransform->GetTransform().Position(), flyCenter->GetTransform().Position(), goal });
    const engine::Tween flight =
        engine::MoveWorldPath(mainImageTransform, way, FlightSeconds, engine::PathKind::Straight);
    co_await flight;

    MusicManager::Instance()->PlayEffectMusic(ESoundType::button_1_new);
    const Ref<NewRadarProp> button = bar->Button(PropType::NewRadarProp)->GetComponent<NewRadarProp>();
    EventMgr::Instance().Raise(NewRadarProDOScaleEvent({ button.Get(), &NewRadarProp::UpgradesEffect }));
    CloseSelf();
}

} // namespace vistoro
