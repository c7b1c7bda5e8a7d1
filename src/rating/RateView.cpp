#include "rating/RateView.h"

#include "core/ILUtil.h"
#include "core/ViewAttribute.h"
#include "engine/anim/Tween.h"
#include "engine/types/Type.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"

#include <algorithm>

namespace vistoro {

namespace {

constexpr double SecondsBeforeStars = 0.5;
constexpr float StarSeconds = 0.45f, SecondsBetweenStars = 0.2f;

} // namespace

void RateView::Describe(engine::Type<RateView>& type)
{
    type.Base<RatePrompt>();
    type.Attribute(ViewAttribute("Views/RateView"));
    type.Field("stars", &RateView::stars);
    type.Field("chosenStar", &RateView::chosenStar);
}

void RateView::OnInitView()
{
    if (ILUtil::CurrentIsRTLLanguage()) {
        std::ranges::reverse(stars); // the first one is where reading begins
    }
    for (std::size_t i = 0; i < stars.size(); ++i) {
        const int count = static_cast<int>(i) + 1;
        stars[i]->GetComponent<engine::Button>()->onClick.Add({ this, [this, count] { ChooseStars(count); } });
    }
}

void RateView::ChooseStars(int count)
{
    rateStarNum = count;
    for (std::size_t i = 0; i < stars.size(); ++i) {
        stars[i]->SetOverrideSprite(static_cast<int>(i) < count ? chosenStar : engine::Ref<engine::Sprite>());
    }
    if (count == TopRating) {
        ShowThanks();
    } else {
        ShowAdvice();
    }
}

void RateViewOptimization::Describe(engine::Type<RateViewOptimization>& type)
{
    type.Base<RatePrompt>();
    type.Attribute(ViewAttribute("Views/RateViewOptimization"));
    type.Field("stars", &RateViewOptimization::stars);
    type.Field("answers", &RateViewOptimization::answers);
    type.Operation("OnYes", &RateViewOptimization::OnYes);
    type.Operation("OnNo", &RateViewOptimization::OnNo);
}

void RateViewOptimization::OnShow(const ViewDatas& datas)
{
    RatePrompt::OnShow(datas);
    StartRoutine(ShowStars());
}

/// The answers come when the last star is there.
engine::Task<> RateViewOptimization::ShowStars()
{
    if (ILUtil::CurrentIsRTLLanguage()) {
        std::ranges::reverse(stars);
    }
    answers->SetActive(false);
    for (const auto& star : stars) {
        star->GetTransform().SetLocalScale({ 0, 0, 1 });
    }
    co_await engine::Seconds(SecondsBeforeStars);
    float delay = 0;
    for (const auto& star : stars) {
        engine::ScaleTo(star, 1, StarSeconds).SetEase(engine::Ease::OutBack).SetDelay(delay);
        delay += SecondsBetweenStars;
    }
    co_await engine::Seconds(delay - SecondsBetweenStars + StarSeconds);
    answers->SetActive(true);
}

void RateViewOptimization::OnYes()
{
    rateStarNum = TopRating;
    ShowThanks();
}

} // namespace vistoro
