#include "widgets/ShowItemEffect_Circle.h"

#include "core/CoroutineTools.h"
#include "engine/anim/Tween.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/types/Type.h"

#include <algorithm>

namespace vistoro {

using engine::Object;
using engine::Ref;
using engine::Vector2;
using engine::Vector3;

namespace {

constexpr float BreathTime = 0.618f; // seconds, one way

} // namespace

void ShowItemEffect_Circle::Describe(engine::Type<ShowItemEffect_Circle>& type)
{
    type.Base<Component>();
    type.Field("narrow", &ShowItemEffect_Circle::narrow);
    type.Field("UpdateFrequency", &ShowItemEffect_Circle::UpdateFrequency);
}

void ShowItemEffect_Circle::ShowCircle(const Ref<Object>& item)
{
    if (isShowing && followed == item) {
        return;
    }
    followed = item;
    engine::KillTweens(GetTransform());
    GetTransform().SetLocalScale({ 1, 1, 1 });
    GetObject().SetActive(true);
    engine::ScaleTo(GetTransform(), narrow, BreathTime).SetLoops(-1, engine::Loop::BackAndForth);
    isShowing = true;
    updateCount = UpdateFrequency + 1;
    ThisUpdate(); // never a frame at the old place
    CoroutineTools::Instance()->AddUpdateFunction({ this, &ShowItemEffect_Circle::ThisUpdate });
}

void ShowItemEffect_Circle::ResetPos()
{
    CoroutineTools::Instance()->RemoveUpdateFunction({ this, &ShowItemEffect_Circle::ThisUpdate });
    engine::KillTweens(GetTransform());
    isShowing = false;
    GetObject().SetActive(false);
    followed = {};
}

Vector3 ShowItemEffect_Circle::GetCenterPoint(const Object& item)
{
    const auto sprites = item.FindComponents<engine::SpriteRenderer>(true);
    if (sprites.empty()) {
        return item.GetTransform().Position().XY();
    }
    Vector2 low = sprites.front()->WorldBounds().Position(), high = low;
    for (const auto& sprite : sprites) {
        const engine::Rect bounds = sprite->WorldBounds();
        low = { std::min(low.x, bounds.x), std::min(low.y, bounds.y) };
        high = { std::max(high.x, bounds.Right()), std::max(high.y, bounds.Top()) };
    }
    return (low + high) / 2;
}

void ShowItemEffect_Circle::ThisUpdate()
{
    if (!followed) { // found, or its level is gone
        ResetPos();
    } else if (++updateCount > UpdateFrequency) {
        GetTransform().SetPosition(GetCenterPoint(*followed));
        updateCount = 0;
    }
}

} // namespace vistoro
