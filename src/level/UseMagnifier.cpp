#include "level/UseMagnifier.h"

#include "engine/anim/Tween.h"
#include "engine/types/Type.h"
#include "level/LevelManager.h"
#include "level/LevelViewBase.h"
#include "widgets/ShowItemEffect_Circle.h"

namespace vistoro {

using engine::Object;
using engine::Ref;

namespace {

constexpr float PulseSeconds = 0.65f; // one way

} // namespace

void UseMagnifier::Describe(engine::Type<UseMagnifier>& type)
{
    type.Base<engine::Component>();
    type.Field("narrow", &UseMagnifier::narrow);
    type.Field("maxNarrow", &UseMagnifier::maxNarrow);
    type.Field("UpdateFrequency", &UseMagnifier::UpdateFrequency);
}

void UseMagnifier::ShowCircle(const Ref<Object>& item)
{
    if (!item) {
        return;
    }
    followTransform = item;
    isShowing = true;
    const Ref<Object> circle(&GetObject());
    circle->SetActive(true);
    engine::KillTweens(circle);
    GetTransform().SetLocalScale(maxNarrow);
    engine::ScaleTo(circle, narrow, PulseSeconds).SetLoops(-1, engine::Loop::BackAndForth);
    FollowNow();
    SetButton(false);
}

void UseMagnifier::ResetPos()
{
    followTransform = nullptr;
    engine::KillTweens(Ref<Object>(&GetObject()));
    GetObject().SetActive(false);
    isShowing = false;
    SetButton(true); // also when the thing was found before the circle came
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
        ResetPos(); // it has left the picture by another way than a tap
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
