#include "props/MagnifiersProp.h"

#include "core/CoreEvents.h"
#include "core/CoroutineTools.h"
#include "core/EventMgr.h"
#include "data/GameConfig.h"
#include "data/PlayerDataMgr.h"
#include "data/PropertyHintAnimationConfig.h"
#include "engine/anim/Tween.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "level/LevelEvents.h"
#include "level/LevelManager.h"
#include "level/MapLevelBase.h"
#include "props/ReachForProp.h"
#include "widgets/PropButtonEvents.h"

namespace vistoro {

namespace {

constexpr float ArrowSeconds = 0.5f; // one way
constexpr float PulseSeconds = 0.25f;

} // namespace

void MagnifiersProp::Describe(engine::Type<MagnifiersProp>& type)
{
    type.Base<PropBase>();
    type.Field("arrows", &MagnifiersProp::arrows);
    type.Field("arrowsEndPos", &MagnifiersProp::arrowsEndPos);
    type.Field("image_animator", &MagnifiersProp::image_animator);
    type.Field("pan", &MagnifiersProp::pan);
    type.Operation("Use", &MagnifiersProp::Use);
}

void MagnifiersProp::OnCreate()
{
    EventMgr& events = EventMgr::Instance();
    events.AddListener<ShowPropertyHint>({ this, &MagnifiersProp::ShowHitAnimation });
    events.AddListener<PropertyHintRest>({ this, &MagnifiersProp::CloseAnimation });
    events.AddListener<MagnifiersDoScaleAnimationEvent>({ this, &MagnifiersProp::DoScale });
    events.AddListener<MagnifiersDoScaleAnimationSetTextEvent>({ this, &MagnifiersProp::SetCountText });
    events.AddListener<EventMagnifiersPropChange>({ this, &MagnifiersProp::OnPurchase });
    starPos = arrows->GetTransform().LocalPosition();
    StopAnimation();
}

void MagnifiersProp::Use()
{
    EventMgr::Instance().Raise(PropertyHintRest());
    if (IsAnythingHidden() && ReachForProp(EPropsType())
        && LevelManager::Instance()->ActiveLevelViewBase()->MapLevelBase()->MagnifierFindItem()) {
        PlayerDataMgr::Instance().CostMagnifier(1);
    }
    RefreshPropPanel();
}

void MagnifiersProp::SetText(const std::string& text)
{
    addIcon->SetActive(false);
    countIcon->SetActive(true);
    count->SetText(text);
}

void MagnifiersProp::ShowHitAnimation(const ShowPropertyHint&)
{
    ShowAnimation();
    CoroutineTools::Instance()->AddPerSecondUpdateFunction({ this, &MagnifiersProp::SecondUpdateFunction });
}

void MagnifiersProp::CloseAnimation(const PropertyHintRest&)
{
    StopAnimation();
    CoroutineTools::Instance()->RemovePerSecondUpdateFunction({ this, &MagnifiersProp::SecondUpdateFunction });
}

void MagnifiersProp::ShowAnimation()
{
    StopAnimation();
    arrows->SetActive(true);
    arrows->GetTransform().SetLocalPosition(starPos);
    image_animator->SetActive(true);
    engine::MoveLocal(arrows, arrowsEndPos->GetTransform().LocalPosition(), ArrowSeconds)
        .SetLoops(-1, engine::Loop::BackAndForth);
}

void MagnifiersProp::StopAnimation()
{
    arrows->SetActive(false);
    image_animator->SetActive(false);
    engine::KillTweens(arrows);
}

/// The arrows play, rest, and play again.
void MagnifiersProp::SecondUpdateFunction()
{
    const auto config = GameConfig::GetConfig<PropertyHintAnimationConfig>();
    ++time;
    if (time >= config->animation_time) {
        StopAnimation();
    }
    if (time > config->animation_time + config->animation_interval) {
        time = 0;
        ShowAnimation();
    }
}

void MagnifiersProp::DoScale(const MagnifiersDoScaleAnimationEvent&)
{
    engine::KillTweens(pan);
    pan->GetTransform().SetLocalScale({ 1, 1, 1 });
    engine::Sequence()
        .Then(engine::ScaleTo(pan, 0.85f, PulseSeconds))
        .Call({ this, [this] { RefreshPropPanel(); } })
        .Then(engine::ScaleTo(pan, 1, PulseSeconds));
}

void MagnifiersProp::SetCountText(const MagnifiersDoScaleAnimationSetTextEvent& event)
{
    count->SetText(std::to_string(event.setCount));
}

} // namespace vistoro
