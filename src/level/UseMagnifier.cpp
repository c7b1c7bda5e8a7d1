#include "level/UseMagnifier.h"

#include "core/CoroutineTools.h"
#include "core/MusicManager.h"
#include "engine/anim/Tween.h"
#include "engine/types/Type.h"
#include "level/InteractionItem.h"
#include "level/LevelManager.h"
#include "level/LevelViewBase.h"
#include "widgets/ShowItemEffect_Circle.h"

namespace vistoro {

using engine::Object;
using engine::Ref;

namespace {

constexpr float PulseSeconds = 0.65f; // one way
constexpr float SecondsToLook = 1.5f;

} // namespace

void UseMagnifier::Describe(engine::Type<UseMagnifier>& type)
{
    type.Base<engine::Component>();
    type.Field("narrow", &UseMagnifier::narrow);
    type.Field("maxNarrow", &UseMagnifier::maxNarrow);
    type.Field("UpdateFrequency", &UseMagnifier::UpdateFrequency);
}

void UseMagnifier::Search(const Ref<Object>& item, float seconds)
{
    ResetPos();
    followTransform = item;
    SetButton(false);
    // A popup would cover the thing, and the one about a new area takes the camera away.
    popupsWait.emplace(QueueTaskScenesType::Normal);
    const auto unlessOver = [this, running = search](const auto& step) {
        return [this, running, step] {
            if (search == running) {
                step();
            }
        };
    };
    if (const auto tappable = item->FindComponent<InteractionItem>()) {
        tappable->SetClickedAction({ this, unlessOver([this] { ResetPos(); }) });
    }
    // Not at the end of the flight, which another flight of the camera may have cut short.
    CoroutineTools::Instance()->DelayInvoke({ this, unlessOver([this] { ShowCircle(); }) }, seconds);
    CoroutineTools::Instance()->DelayInvoke(
        { this, unlessOver([this] { popupsWait.reset(); }) }, seconds + SecondsToLook);
}

void UseMagnifier::ShowCircle()
{
    if (!followTransform) {
        ResetPos(); // it was taken away without a tap
        return;
    }
    MusicManager::Instance()->PlayEffectMusic(ESoundType::Hint);
    isShowing = true;
    const Ref<Object> circle(&GetObject());
    circle->SetActive(true);
    engine::KillTweens(circle);
    GetTransform().SetLocalScale(maxNarrow);
    engine::ScaleTo(circle, narrow, PulseSeconds).SetLoops(-1, engine::Loop::BackAndForth);
    FollowNow();
}

void UseMagnifier::ResetPos()
{
    ++search;
    followTransform = nullptr;
    engine::KillTweens(Ref<Object>(&GetObject()));
    GetObject().SetActive(false);
    isShowing = false;
    SetButton(true);
    popupsWait.reset();
}

void UseMagnifier::SetButton(bool isInteractable)
{
    const auto& shell = LevelManager::Instance()->ActiveLevelViewBase();
    if (shell && shell->LevelViewBase()) {
        shell->LevelViewBase()->SetDisableADButton(isInteractable);
    }
}

void UseMagnifier::OnLateUpdate()
{
    if (!followTransform) {
        ResetPos();
    } else if (++updateCount > UpdateFrequency) {
        FollowNow();
    }
}

void UseMagnifier::FollowNow()
{
    updateCount = 0;
    GetTransform().SetPosition(GetCenterPoint(*followTransform));
}

engine::Vector3 UseMagnifier::GetCenterPoint(const Object& item)
{
    return ShowItemEffect_Circle::GetCenterPoint(item);
}

} // namespace vistoro
