#include "widgets/GameItem.h"

#include "core/EngineExtensions.h"
#include "core/EventMgr.h"
#include "core/MusicManager.h"
#include "data/PlayerDataMgr.h"
#include "engine/anim/Tween.h"
#include "engine/text/Label.h"
#include "engine/types/Format.h"
#include "engine/types/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "widgets/CurveUtil.h"
#include "widgets/PropButtonEvents.h"
#include "widgets/VibrationController.h"

namespace vistoro {

namespace {

// Seconds.
constexpr float PopUpTime = 0.7f, FlyTime = 0.9f, FloatTime = 1.2f, RiseTime = 1.3f;
constexpr float LandedScale = 0.7f;

void ShowCountOnButton(PropsType type, int count)
{
    if (type == PropsType::Compass) {
        EventMgr::Instance().Raise(CompassDoScaleSetCountTextEvent(count));
    } else if (type == PropsType::Magnifier) {
        EventMgr::Instance().Raise(MagnifiersDoScaleAnimationSetTextEvent(count));
    }
}

void PulseButton(PropsType type)
{
    if (type == PropsType::Compass) {
        EventMgr::Instance().Raise(CompassDoScaleEvent());
    } else if (type == PropsType::Magnifier) {
        EventMgr::Instance().Raise(MagnifiersDoScaleAnimationEvent());
    } else if (type == PropsType::Battery) {
        EventMgr::Instance().Raise(NewRadarProDOScaleEvent());
    }
}

} // namespace

void GameItem::Describe(engine::Type<GameItem>& type)
{
    type.Base<Component>();
    type.Field("text", &GameItem::text);
    type.Field("upMoveText", &GameItem::upMoveText);
    type.Field("mainImage", &GameItem::mainImage);
    type.Field("ob", &GameItem::ob);
    type.Field("up", &GameItem::up);
    type.Field("textUp", &GameItem::textUp);
    type.Field("canvasGroup", &GameItem::canvasGroup);
    type.Field("trailer", &GameItem::trailer);
    type.Field("blast", &GameItem::blast);
    type.Field("controlPoints", &GameItem::controlPoints);
    type.Field("animationCurveScale", &GameItem::animationCurveScale);
    type.Field("flyAnimationCurve", &GameItem::flyAnimationCurve);
    type.Field("flyAnimationScaleCurve", &GameItem::flyAnimationScaleCurve);
    type.Field("upMoveAnimationCurve", &GameItem::upMoveAnimationCurve);
    type.Field("upMoveFadeAnimationCurve", &GameItem::upMoveFadeAnimationCurve);
    type.Field("moveTextAnimationCurve", &GameItem::moveTextAnimationCurve);
}

void GameItem::Show(const engine::Ref<engine::Object>& flyTarget, PropsType type,
    const engine::Ref<engine::Sprite>& sprite, int getCount, engine::Action complete)
{
    this->flyTarget = flyTarget;
    this->type = type;
    this->complete = std::move(complete);
    const std::string count = engine::Format("x{}", getCount);
    text->SetText(count);
    text->SetEnabled(!flyTarget);
    upMoveText->SetText(count);
    upMoveText->SetEnabled(false);
    mainImage->SetSprite(sprite);
    if (flyTarget) {
        ShowCountOnButton(type, PlayerDataMgr::Instance().GetItemCount(type) - getCount);
    }
    ob->GetTransform().SetLocalScale({});
    engine::ScaleTo(ob, 1, PopUpTime).SetEase(animationCurveScale).OnComplete({ this, &GameItem::OnPoppedUp });
}

void GameItem::OnPoppedUp()
{
    flyTarget ? FlyTarget() : UpMove(); // the button may have gone with its level
}

void GameItem::FlyTarget()
{
    EngineExtensions::UpdateActive(trailer, true);
    engine::ScaleTo(&mainImage->GetObject(), LandedScale, FlyTime).SetEase(flyAnimationScaleCurve);
    engine::MoveWorldPath(ob,
        CurveUtil::GetBezierPoints(
            ob->GetTransform().Position(), flyTarget->GetTransform().Position(), controlPoints),
        FlyTime, engine::PathKind::Straight)
        .SetEase(flyAnimationCurve)
        .OnComplete({ this, &GameItem::OnArrived });
}

void GameItem::OnArrived()
{
    MusicManager::Instance()->PlayEffectMusic(ESoundType::button_2_new);
    VibrationController::Vibration();
    EngineExtensions::UpdateActive(blast, true);
    PulseButton(type);
    EngineExtensions::UpdateActive(mainImage, false);
    upMoveText->SetEnabled(true);
    engine::FadeTo(canvasGroup, 0, FloatTime).SetEase(upMoveFadeAnimationCurve);
    engine::MoveLocal(&upMoveText->GetObject(), textUp->GetTransform().LocalPosition(), FloatTime)
        .SetEase(moveTextAnimationCurve)
        .OnComplete(complete);
}

void GameItem::UpMove()
{
    engine::FadeTo(canvasGroup, 0, RiseTime).SetEase(upMoveFadeAnimationCurve);
    engine::MoveWorld(ob, up->GetTransform().Position(), RiseTime)
        .SetEase(upMoveAnimationCurve)
        .OnComplete(complete);
}

} // namespace vistoro
