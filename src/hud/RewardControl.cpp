#include "hud/RewardControl.h"

#include "core/CoreEvents.h"
#include "core/EventMgr.h"
#include "data/PlayerDataMgr.h"
#include "engine/anim/Tween.h"
#include "engine/types/Type.h"
#include "widgets/CurveUtil.h"
#include "widgets/LevelScreen.h"
#include "widgets/PropButtonEvents.h"

namespace vistoro {

void RewardControl::Describe(engine::Type<RewardControl>& type)
{
    type.Base<engine::Component>();
    type.Field("startPoint", &RewardControl::startPoint);
    type.Field("controlPoint", &RewardControl::controlPoint);
    type.Field("scaleAnimTime", &RewardControl::scaleAnimTime);
    type.Field("flyTime", &RewardControl::flyTime);
}

void RewardControl::OnCreate()
{
    EventMgr::Instance().AddListener<EventLevelCollectMagnifiers>({ this, &RewardControl::OnCollect });
    ReSetReward();
}

void RewardControl::OnCollect(const EventLevelCollectMagnifiers& event)
{
    EventMgr::Instance().Raise(
        MagnifiersDoScaleAnimationSetTextEvent(PlayerDataMgr::Instance().MagnifierCount() - event.count));
    PlayRewardAni();
}

void RewardControl::PlayRewardAni()
{
    ReSetReward();
    engine::Sequence()
        .Then(engine::ScaleTo(startPoint, 1.5f, scaleAnimTime))
        .Then(engine::ScaleTo(startPoint, 1, scaleAnimTime))
        .OnComplete({ this, &RewardControl::Fly });
}

void RewardControl::Fly()
{
    const engine::Ref<LevelScreen> screen = LevelScreen::Current();
    const engine::Ref<engine::Object> button = screen ? screen->MagnifierButton() : nullptr;
    if (!button || !button->IsActiveInTree()) { // it comes later, with its lesson, and shows the right number then
        engine::ScaleTo(startPoint, 0, scaleAnimTime);
        EventMgr::Instance().Raise(MagnifiersDoScaleAnimationEvent());
        return;
    }
    const auto way = CurveUtil::GetBezierPoints({ startPoint->GetTransform().Position(),
        controlPoint->GetTransform().Position(), button->GetTransform().Position() });
    engine::MoveWorldPath(startPoint, way, flyTime, engine::PathKind::Straight)
        .SetEase(engine::Ease::InQuad)
        .OnComplete({ this, [this] {
                         ReSetReward();
                         EventMgr::Instance().Raise(MagnifiersDoScaleAnimationEvent());
                     } });
}

void RewardControl::ReSetReward()
{
    engine::KillTweens(startPoint);
    startPoint->GetTransform().SetLocalPosition({});
    startPoint->GetTransform().SetLocalScale({});
}

} // namespace vistoro
