#include "widgets/LevelProgressItem.h"

#include "core/EngineExtensions.h"
#include "engine/anim/Tween.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"

#include <algorithm>
#include <utility>

namespace vistoro {

namespace {

constexpr engine::Color TimeColor { 0, 0, 0, 1 };
constexpr float BeatScale = 0.9f, BeatTime = 0.16f; // seconds, one way
constexpr float GrowTime = 0.3f; // seconds until the bar shows a find

} // namespace

void LevelProgressItemBase::Describe(engine::Type<LevelProgressItemBase>& type)
{
    type.Base<Component>();
    type.Field("_cgItem", &LevelProgressItemBase::_cgItem);
    type.Field("_transChallenge", &LevelProgressItemBase::_transChallenge);
    type.Field("_txtProgress", &LevelProgressItemBase::_txtProgress);
    type.Field("_txtChallengeTime", &LevelProgressItemBase::_txtChallengeTime);
}

void LevelProgressItemBase::InitItem(bool isChallenge)
{
    if (!_cgItem) {
        _cgItem = GetComponent<engine::CanvasGroup>();
    }
    if (!_transChallenge) {
        _transChallenge = _txtChallengeTime->GetObject().Parent();
    }
    UpdateTimeColor(TimeColor);
    EngineExtensions::UpdateActive(_transChallenge, isChallenge);
}

void LevelProgressItemBase::SetActive(bool isActive)
{
    _cgItem->SetAlpha(isActive ? 1 : 0);
    _cgItem->SetBlocksInput(isActive);
}

void LevelProgressItemBase::UpdateProgress(const std::string& progress)
{
    _txtProgress->SetText(progress);
}

void LevelProgressItemBase::UpdateTime(const std::string& time)
{
    _txtChallengeTime->SetText(time);
}

void LevelProgressItemBase::UpdateTimeColor(const engine::Color& color)
{
    _txtChallengeTime->SetColor(color);
}

void LevelProgressItemBase::ShowScaleAnimation()
{
    engine::KillTweens(GetTransform());
    GetTransform().SetLocalScale({ 1, 1, 1 });
    engine::ScaleTo(GetTransform(), BeatScale, BeatTime).SetLoops(2, engine::Loop::BackAndForth);
}

void LevelProgressItem::Describe(engine::Type<LevelProgressItem>& type)
{
    type.Base<LevelProgressItemBase>();
    type.Field("_imgProgressFill", &LevelProgressItem::_imgProgressFill);
}

void LevelProgressItem::UpdateFillAmount(float amount)
{
    _imgProgressFill->SetFillAmount(amount);
}

void LevelProgressItem_Horizontal::Describe(engine::Type<LevelProgressItem_Horizontal>& type)
{
    type.Base<LevelProgressItemBase>();
    type.Field("_imgBgFill", &LevelProgressItem_Horizontal::_imgBgFill);
    type.Field("_imgProgressFill", &LevelProgressItem_Horizontal::_imgProgressFill);
}

void LevelProgressItem_Horizontal::UpdateFillAmount(float amount)
{
    const engine::Vector2 whole = _imgBgFill->SizeDelta();
    const float ends = whole.y; // the shortest bar is a disc: from there every find counts
    const float width = amount > 0 ? ends + std::min(amount, 1.0f) * (whole.x - ends) : 0;
    engine::KillTweens(_imgProgressFill);
    if (std::exchange(isFilled, true) && width > 0) {
        const auto shown = [ends](const engine::RectTransform& bar) { return std::max(bar.Size().x, ends); };
        engine::Animate(_imgProgressFill, shown, &engine::RectTransform::SetWidth, width, GrowTime);
    } else {
        _imgProgressFill->SetWidth(width);
    }
}

} // namespace vistoro
