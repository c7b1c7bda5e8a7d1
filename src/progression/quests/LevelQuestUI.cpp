#include "progression/quests/LevelQuestUI.h"

#include "core/EngineExtensions.h"
#include "core/EventMgr.h"
#include "core/MusicManager.h"
#include "core/TimeUtil.h"
#include "core/ViewMgr.h"
#include "engine/anim/Tween.h"
#include "engine/app/Clock.h"
#include "engine/scene/Template.h"
#include "engine/text/Label.h"
#include "engine/types/Format.h"
#include "engine/types/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "level/LevelEvents.h"
#include "level/ResumableMapLevel.h"
#include "progression/quests/LevelQuestRuleView.h"
#include "progression/quests/LevelQuestShowTipEffectView.h"
#include "progression/quests/QuestEvents.h"
#include "progression/quests/QuestTurn.h"
#include "widgets/LevelScreen.h"
#include "widgets/MoveEffect.h"

#include <cmath>

namespace vistoro {

using engine::Object;
using engine::Ref;

namespace {

// Seconds.
constexpr double UntilTip = 1; // the level's screen rises first
constexpr double UntilReveal = 0.3; // the veil has come
constexpr double DoneMarkTime = 1, FaceTime = 2;
constexpr float ShrinkTime = 0.2f, GrowTime = 0.4f, RewardFlightTime = 0.6f;
constexpr float RewardHangTime = 0.7f, RewardFallTime = 0.6f;
constexpr int LateSeconds = 20; // the time turns red

// The ring is open at its foot.
constexpr float RingStart = 0.175f, RingLength = 0.675f;
constexpr float RingSteps = 300; // nobody sees smaller ones, and for each the whole level is drawn anew

void Grow(const Ref<Object>& object)
{
    engine::KillTweens(object);
    object->SetActive(true);
    object->GetTransform().SetLocalScale({ 0, 0, 1 });
    engine::ScaleTo(object, 1, GrowTime).SetEase(engine::Ease::OutBack);
}

void Shrink(const Ref<Object>& object)
{
    engine::KillTweens(object);
    engine::ScaleTo(object, 0, ShrinkTime).OnComplete({ object.Get(), [object] { object->SetActive(false); } });
}

Ref<Object> ObjectOf(const Ref<engine::Image>& image)
{
    return &image->GetObject();
}

} // namespace

void LevelQuestUI::Describe(engine::Type<LevelQuestUI>& type)
{
    type.Base<QuestWidget>();
    type.Field("mainCanvasGroup", &LevelQuestUI::mainCanvasGroup);
    type.Field("mainImage", &LevelQuestUI::mainImage);
    type.Field("timeImage", &LevelQuestUI::timeImage);
    type.Field("timeText", &LevelQuestUI::timeText);
    type.Field("gradientTarget", &LevelQuestUI::gradientTarget);
    type.Field("textBlueColor", &LevelQuestUI::textBlueColor);
    type.Field("textRedColor", &LevelQuestUI::textRedColor);
    type.Field("textImage", &LevelQuestUI::textImage);
    type.Field("coinText", &LevelQuestUI::coinText);
    type.Field("findit_tip", &LevelQuestUI::findit_tip);
    type.Field("completeImage", &LevelQuestUI::completeImage);
    type.Field("levelQuestRotateEffect", &LevelQuestUI::levelQuestRotateEffect);
    type.Field("face", &LevelQuestUI::face);
    type.Field("coinStartPos", &LevelQuestUI::coinStartPos);
    type.Field("flyTextEndPos", &LevelQuestUI::flyTextEndPos);
    type.Operation("OnButtonClick", &LevelQuestUI::OnButtonClick);
}

void LevelQuestUI::OnCreate()
{
    EventMgr& events = EventMgr::Instance();
    events.AddListener<OnFindItemLevelQuest>({ this, &LevelQuestUI::OnFind });
    events.AddListener<LevelQuestOpenEvent>({ this, &LevelQuestUI::OnLevelSettled });
    events.AddListener<IsLevelQuestTreasure>({ this, &LevelQuestUI::OnAsked });
    events.AddListener<SetLevelQuestUIIsTop>({ this, &LevelQuestUI::OnSetIsTop });
    events.AddListener<LevelLeaveEvent>({ this, &LevelQuestUI::OnLeave });
    EngineExtensions::SetData(mainCanvasGroup, 0, false, false);
}

void LevelQuestUI::Init(const Ref<ResumableMapLevel>& level)
{
    logic.emplace(level);
    StartRoutine(Open());
}

// The stories.

/// The first target is shown in front of everything else, and its time begins when the player
/// has seen it.
engine::Task<> LevelQuestUI::Open()
{
    co_await engine::Seconds(UntilTip);
    co_await engine::Until(&LevelScreen::IsWatched);
    QuestTurn turn;
    turn.Ask(LevelPopSort::LevelQuestShowTipEffectView);
    co_await turn.Come();
    if (!logic->RequestLevelQuest()) { // nothing is left to ask for
        EventMgr::Instance().Raise(MoveEffectRemoveTransform(Rect()));
        engine::Destroy(Ref<Object>(&GetObject()));
        co_return;
    }

    const auto isSeen = std::make_shared<bool>(false);
    ViewMgr::Instance()->ShowView<LevelQuestShowTipEffectView>({ .closed = [isSeen] { *isSeen = true; } });
    SetIsTop(true);
    co_await engine::Seconds(UntilReveal);
    EngineExtensions::SetData(mainCanvasGroup, 1, false, false); // taps go to the tip
    ShowTime();
    Grow(body);
    ShowThumbnail();
    Grow(findit_tip);
    const engine::Until seen([isSeen] { return *isSeen; });
    co_await seen;

    Shrink(findit_tip);
    SetIsTop(false);
    EngineExtensions::Enable(mainCanvasGroup);
    phase = Phase::Running;
}

engine::Task<> LevelQuestUI::Celebrate(std::vector<engine::Vector3> places)
{
    phase = Phase::Playing;
    paidCoins = logic->QuestData()->questAwardCoin;
    QuestTurn turn;
    TryMoveItemInScreen();
    for (const engine::Vector3& place : places) {
        FlySpark(place);
        FlyThumbnail(place);
    }
    co_await engine::Seconds(FlightSeconds);
    Bump();
    turn.Ask(LevelPopSort::LevelQuest);
    co_await turn.Come();

    levelQuestRotateEffect->SetActive(true);
    Shrink(ObjectOf(mainImage));
    Grow(completeImage);
    MusicManager::Instance()->PlayEffectMusic(ESoundType::nice);
    co_await engine::Seconds(DoneMarkTime);
    if (textImage->IsActive()) {
        FlyReward();
    }
    co_await FlyCoins(coinStartPos);

    levelQuestRotateEffect->SetActive(false);
    TryMoveItemOutScreen();
    ShowNextTarget();
}

/// The time is up. Whoever has more to lose than the first reward sees it go.
engine::Task<> LevelQuestUI::Mourn()
{
    phase = Phase::Playing;
    const bool hasLost = logic->QuestLevel() > 0;
    logic->BeginAnew();
    Shrink(ObjectOf(mainImage));
    if (hasLost) {
        TryMoveItemInScreen();
        if (textImage->IsActive()) {
            DropReward();
        }
        Grow(face);
        MusicManager::Instance()->PlayEffectMusic(ESoundType::CountDownFail);
        co_await engine::Seconds(FaceTime);
        Shrink(face);
        TryMoveItemOutScreen();
    }
    co_await engine::Seconds(double { ShrinkTime });
    ShowNextTarget();
}

void LevelQuestUI::ShowNextTarget()
{
    if (!logic->RequestLevelQuest()) { // nothing is left to ask for: what the widget shows stays
        phase = Phase::Resting;
        return;
    }
    if (completeImage->IsActive()) {
        Shrink(completeImage);
    }
    ShowThumbnail();
    if (logic->QuestLevel() > 0 && logic->QuestData()->questAwardCoin > 0) {
        coinText->SetText(engine::Format("x{}", logic->QuestData()->questAwardCoin));
        Grow(textImage);
    }
    ShowTime();
    phase = Phase::Running;
}

// What is seen.

void LevelQuestUI::ShowThumbnail()
{
    mainImage->SetSprite(logic->QuestData()->thumbnail);
    Grow(ObjectOf(mainImage));
}

void LevelQuestUI::ShowTime()
{
    const float progress = std::round(logic->GetProgress() * RingSteps) / RingSteps;
    timeImage->SetFillAmount(RingStart + RingLength * progress);
    timeImage->SetColor(gradientTarget.At(progress));
    timeText->SetText(TimeUtil::ShortCountdown(logic->RemainTime()));
    timeText->SetColor(logic->RemainTime() < LateSeconds ? textRedColor : textBlueColor);
}

void LevelQuestUI::FlyThumbnail(const engine::Vector3& place) const
{
    const Ref<Object> copy = engine::Clone(ObjectOf(mainImage), Ref<Object>(&GetObject()));
    copy->GetTransform().SetLocalScale({ 1, 1, 1 });
    Fly(copy, place);
    EngineExtensions::StartDelayed(*copy->GetComponent<engine::Image>(), double { FlightSeconds },
        { copy.Get(), [copy] { engine::Destroy(copy); } });
}

/// What the target was worth goes ahead of its coins.
void LevelQuestUI::FlyReward() const
{
    const Ref<Object> copy = engine::Clone(textImage, Ref<Object>(&GetObject()));
    textImage->SetActive(false);
    engine::Sequence()
        .Then(engine::MoveLocal(copy, flyTextEndPos->GetTransform().LocalPosition(), RewardFlightTime))
        .With(engine::ScaleTo(copy, 1.6f, RewardFlightTime))
        .Pause(RewardFlightTime)
        .Then(engine::ScaleTo(copy, 0, ShrinkTime))
        .OnComplete({ copy.Get(), [copy] { engine::Destroy(copy); } });
}

/// What is lost hangs on for a moment beside the sad face, then it tips over and falls.
void LevelQuestUI::DropReward() const
{
    const Ref<Object> copy = engine::Clone(textImage, Ref<Object>(&GetObject()));
    textImage->SetActive(false);
    const engine::Vector3 ground = copy->GetTransform().LocalPosition() + engine::Vector3 { -50, -190, 0 };
    engine::Sequence()
        .Pause(RewardHangTime)
        .Then(engine::RotateLocal(copy, 28, RewardFallTime))
        .With(engine::MoveLocal(copy, ground, RewardFallTime).SetEase(engine::Ease::InQuad))
        .With(
            engine::FadeTo(copy->GetComponent<engine::CanvasGroup>(), 0, RewardFallTime).SetEase(engine::Ease::InCubic))
        .OnComplete({ copy.Get(), [copy] { engine::Destroy(copy); } });
}

// What happens.

void LevelQuestUI::OnUpdate()
{
    if (phase != Phase::Running || !LevelScreen::IsWatched()) {
        return;
    }
    logic->Pass(engine::Clock::Step());
    ShowTime();
    if (logic->IsOver()) {
        StartRoutine(Mourn());
    }
}

void LevelQuestUI::OnButtonClick()
{
    if (LevelScreen::IsWatched()) { // not in a lesson, which lifts the widget above all views
        ViewMgr::Instance()->ShowView<LevelQuestRuleView>({ .data = ViewDatas::Of(logic->QuestLevel()) });
    }
}

void LevelQuestUI::OnFind(const OnFindItemLevelQuest& event)
{
    if (phase == Phase::Running && logic->FindItem(event.nameId, event.findCount)) {
        StartRoutine(Celebrate(event.findItemPoss));
    }
}

void LevelQuestUI::OnLevelSettled(const LevelQuestOpenEvent&)
{
    if (phase == Phase::Resting) {
        ShowNextTarget();
    }
}

void LevelQuestUI::OnAsked(const IsLevelQuestTreasure& event)
{
    if (logic && logic->QuestData()) {
        event.callBackAction(logic->QuestData()->nameId);
    }
}

void LevelQuestUI::OnSetIsTop(const SetLevelQuestUIIsTop& event)
{
    SetIsTop(event.isTop);
}

/// Above the first quest level there is something to lose.
void LevelQuestUI::OnLeave(const LevelLeaveEvent& event)
{
    if (logic->QuestLevel() > 0 && event.leave) { // else another listener has taken it, and asks
        ViewMgr::Instance()->ShowView<LevelQuestQuitTipView>(
            { .data = ViewDatas::Of(logic->QuestLevel(), std::exchange(event.leave, {})) });
    }
}

} // namespace vistoro
