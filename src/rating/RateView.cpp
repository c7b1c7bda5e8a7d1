#include "rating/RateView.h"

#include "core/ViewAttribute.h"
#include "data/SROptions.h"
#include "engine/anim/Tween.h"
#include "engine/input/Keys.h"
#include "engine/types/Type.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"

namespace vistoro {

namespace {

constexpr double SecondsBeforeStars = 0.5;
constexpr float StarSeconds = 0.45f, SecondsBetweenStars = 0.2f;
constexpr float RiseSeconds = 0.5f; // of the stars, to make room for the letter
constexpr float PoppedScale = 0.7f;

} // namespace

void RateView::Describe(engine::Type<RateView>& type)
{
    type.Base<RatePrompt>();
    type.Attribute(ViewAttribute("Views/RateView"));
    type.Field("starRow", &RateView::starRow);
    type.Field("stars", &RateView::stars);
    type.Field("chosenStar", &RateView::chosenStar);
}

void RateView::OnInitView()
{
    for (std::size_t i = 0; i < stars.size(); ++i) {
        const int count = static_cast<int>(i) + 1;
        stars[i]->GetComponent<engine::Button>()->onClick.Add({ this, [this, count] { ChooseStars(count); } });
    }
}

void RateView::ChooseStars(int count)
{
    rateStarNum = count;
    ShowChosen();
    if (count == TopRating || question->IsActive()) {
        StartRoutine(GoOn());
    }
}

void RateView::ShowChosen()
{
    for (std::size_t i = 0; i < stars.size(); ++i) {
        const bool isChosen = static_cast<int>(i) < rateStarNum;
        stars[i]->SetOverrideSprite(isChosen ? chosenStar : engine::Ref<engine::Sprite>());
        if (isChosen) {
            const engine::Ref<engine::Object> star(&stars[i]->GetObject());
            engine::KillTweens(star);
            star->GetTransform().SetLocalScale({ PoppedScale, PoppedScale, 1 });
            engine::ScaleTo(star, 1, StarSeconds).SetEase(engine::Ease::OutBack);
        }
    }
}

engine::Task<> RateView::GoOn()
{
    ViewCanvasGroup()->SetInteractable(false);
    if (rateStarNum == TopRating) {
        co_await engine::Seconds(StarSeconds); // all of them shine first
        ShowThanks();
    } else {
        question->SetActive(false);
        const engine::Tween rise = engine::MoveAnchoredY(starRow, 0, RiseSeconds);
        co_await rise;
        ShowAdvice();
    }
    ViewCanvasGroup()->SetInteractable(true);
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
    starShow = StartRoutine(ShowStars());
}

/// For who designs their entrance: once more.
void RateViewOptimization::OnUpdate()
{
    if (SROptions::IsOpenCheat() && engine::Keys::WentDown(engine::Key::T)) {
        starShow.Stop();
        starShow = StartRoutine(ShowStars());
    }
}

/// Taps count, and the answers come, when the last star is there.
engine::Task<> RateViewOptimization::ShowStars()
{
    ViewCanvasGroup()->SetInteractable(false);
    answers->SetActive(false);
    for (const auto& star : stars) {
        engine::KillTweens(star);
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
    ViewCanvasGroup()->SetInteractable(true);
}

void RateViewOptimization::OnYes()
{
    rateStarNum = TopRating;
    ShowThanks();
}

} // namespace vistoro
