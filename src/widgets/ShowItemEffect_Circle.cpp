#include "widgets/ShowItemEffect_Circle.h"

#include "core/CoroutineTools.h"
#include "engine/anim/Tween.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/types/Type.h"

#include <algorithm>

namespace vistoro {

using engine::Object;
using engine::Rect;
using engine::Ref;
using engine::Vector2;

namespace {

constexpr float BreathTime = 0.618f; // seconds, one way

Vector2 CenterOf(const Object& item)
{
    const auto sprites = item.FindComponents<engine::SpriteRenderer>();
    if (sprites.empty()) {
        return item.GetTransform().Position().XY();
    }
    Rect all = sprites.front()->WorldBounds();
    for (const auto& sprite : sprites) {
        const Rect one = sprite->WorldBounds();
        const float left = std::min(all.x, one.x), bottom = std::min(all.y, one.y);
        all = { left, bottom, std::max(all.Right(), one.Right()) - left, std::max(all.Top(), one.Top()) - bottom };
    }
    return all.Center();
}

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

void ShowItemEffect_Circle::ThisUpdate()
{
    if (!followed) { // found, or its level is gone
        ResetPos();
    } else if (++updateCount > UpdateFrequency) {
        GetTransform().SetPosition(CenterOf(*followed));
        updateCount = 0;
    }
}

} // namespace vistoro
