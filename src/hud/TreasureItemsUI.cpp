#include "hud/TreasureItemsUI.h"

#include "core/EngineExtensions.h"
#include "engine/anim/Tween.h"
#include "engine/render/Texture.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectMask.h"
#include "engine/ui/RectTransform.h"
#include "widgets/CurveUtil.h"

namespace vistoro {

namespace {

constexpr float OutOfReach = 0.4f; // alpha
constexpr float BounceSeconds = 0.16f; // one way
constexpr float FlightSeconds = 0.55f;

/// The last one in the bar may have its place beyond the end, where the bar cuts it off.
bool IsWithinBar(const engine::Transform& picture)
{
    const auto bar = picture.GetObject().FindComponentAbove<engine::RectMask>();
    const auto window = engine::RectTransform::Of(engine::Ref<engine::Object>(&bar->GetObject()));
    return window->GetRect().Contains(window->ToLocal(picture.Position()).XY());
}

} // namespace

void TreasureItemsUI::Describe(engine::Type<TreasureItemsUI>& type)
{
    type.Base<engine::Component>();
    type.Field("root", &TreasureItemsUI::root);
    type.Field("mainImage", &TreasureItemsUI::mainImage);
    type.Field("countBg", &TreasureItemsUI::countBg);
    type.Field("countText", &TreasureItemsUI::countText);
    type.Field("nameText", &TreasureItemsUI::nameText);
    type.Field("pictureSize", &TreasureItemsUI::pictureSize);
    type.Field("succeedSprite", &TreasureItemsUI::succeedSprite);
    type.Field("notSucceedSprite", &TreasureItemsUI::notSucceedSprite);
    type.Field("approachAnimationCenterOffset", &TreasureItemsUI::approachAnimationCenterOffset);
    type.Operation("ShowTips", &TreasureItemsUI::ShowTips);
}

void TreasureItemsUI::Init(std::string name, ClickAction clicked)
{
    itemId = std::move(name);
    onButtonClick = std::move(clicked);
}

engine::Ref<engine::RectTransform> TreasureItemsUI::Slot() const
{
    return engine::RectTransform::Of(engine::Ref<engine::Object>(&GetObject()));
}

void TreasureItemsUI::SetLook(const Look& look)
{
    const bool isComplete = look.missing <= 0;
    countBg->SetSprite(isComplete ? succeedSprite : notSucceedSprite);
    countBg->GetObject().SetActive(isComplete || look.isReachable);
    countText->GetObject().SetActive(!isComplete);
    countText->SetText(std::to_string(look.missing));
    mainImage->SetAlpha(isComplete || look.isReachable ? 1 : OutOfReach);
}

void TreasureItemsUI::SetSprite(const engine::Ref<engine::Sprite>& sprite)
{
    mainImage->SetSprite(sprite);
    const float ratio = EngineExtensions::GetAspectRatio(sprite);
    engine::RectTransform::Of(engine::Ref<engine::Object>(&mainImage->GetObject()))
        ->SetSizeDelta(ratio > 1 ? engine::Vector2 { pictureSize, pictureSize / ratio }
                                 : engine::Vector2 { pictureSize * ratio, pictureSize });
}

void TreasureItemsUI::SetName(const std::string& name)
{
    if (nameText) {
        nameText->SetText(name);
    }
}

float TreasureItemsUI::DoScaleAnimation()
{
    bounce.Complete(); // that of a find just before; this one starts from its scale and would return to it
    bounce = engine::ScaleTo(root, 0.9f, BounceSeconds).SetLoops(2, engine::Loop::BackAndForth);
    return 2 * BounceSeconds;
}

void TreasureItemsUI::SetGraphicShown(bool isShown)
{
    mainImage->SetEnabled(isShown);
}

void TreasureItemsUI::ShowApproachBezierAnimation(const engine::Vector3& from)
{
    StartRoutine(Approach(from));
}

engine::Task<> TreasureItemsUI::Approach(engine::Vector3 from)
{
    mainImage->SetEnabled(false);
    countBg->GetTransform().SetLocalScale({});
    co_await engine::Frames(1); // the bar is laid out then

    mainImage->SetEnabled(true);
    engine::Transform& picture = mainImage->GetTransform();
    mainImage->SetMasked(!IsWithinBar(picture)); // it comes from outside
    picture.SetPosition({ from.x + approachAnimationCenterOffset.x, from.y + approachAnimationCenterOffset.y, from.z });
    const engine::Vector3 bend = picture.LocalPosition();
    picture.SetPosition(from);
    // In the entry's own space: the bar may make room for a banner meanwhile.
    const engine::Tween flight = engine::MoveLocalPath(picture,
        CurveUtil::GetBezierPoints({ picture.LocalPosition(), bend, {} }), FlightSeconds, engine::PathKind::Straight)
                                     .SetEase(engine::Ease::InSine);
    co_await flight;

    mainImage->SetMasked(true);
    picture.SetLocalPosition({});
    countBg->GetTransform().SetLocalScale({ 1, 1, 1 });
    DoScaleAnimation();
}

} // namespace vistoro
