#include "progression/quests/ContinuousTaskViewUI.h"

#include "core/EngineExtensions.h"
#include "core/EventMgr.h"
#include "core/TimeUtil.h"
#include "core/ViewMgr.h"
#include "data/GameConfig.h"
#include "data/NativeDataManager.h"
#include "engine/anim/Tween.h"
#include "engine/app/Clock.h"
#include "engine/scene/Template.h"
#include "engine/text/Label.h"
#include "engine/types/Format.h"
#include "engine/types/Type.h"
#include "engine/ui/RectTransform.h"
#include "level/LevelEvents.h"
#include "level/LevelManager.h"
#include "progression/ContinuousTaskRemoteConfig.h"
#include "progression/quests/ContinuousTaskCompleteEffectViewUI.h"
#include "progression/quests/ContinuousTaskGuide.h"
#include "progression/quests/ContinuousTaskHelpUI.h"
#include "progression/quests/ContinuousTaskViewUIPointImage.h"
#include "progression/quests/QuestEvents.h"
#include "progression/quests/QuestTurn.h"
#include "widgets/LevelScreen.h"
#include "widgets/MoveEffect.h"

#include <algorithm>

namespace vistoro {

using engine::Object;
using engine::Ref;

namespace {

// The ring is open at its foot: this is the part that points share.
constexpr float RingStart = 0.18f, RingLength = 0.64f;
constexpr float FirstAngle = 115, Angles = 230; // of the lines between them; 0 is above

// Seconds.
constexpr double UntilRing = 0.3, FullRingTime = 1; // after the find has arrived
constexpr double UntilReward = 1.5, UntilLesson = 1.5, FaceTime = 1.4;

struct Running {
    Ref<ContinuousTaskViewUI> widget;
};

} // namespace

void ContinuousTaskViewUI::Describe(engine::Type<ContinuousTaskViewUI>& type)
{
    type.Base<QuestWidget>();
    type.Field("continuousTaskViewUIPointImageOr", &ContinuousTaskViewUI::continuousTaskViewUIPointImageOr);
    type.Field("line_or", &ContinuousTaskViewUI::line_or);
    type.Field("pointFather", &ContinuousTaskViewUI::pointFather);
    type.Field("lineFather", &ContinuousTaskViewUI::lineFather);
    type.Field("coin_text", &ContinuousTaskViewUI::coin_text);
    type.Field("timeText", &ContinuousTaskViewUI::timeText);
    type.Field("coinStartPos", &ContinuousTaskViewUI::coinStartPos);
    type.Field("emojiSceneObject", &ContinuousTaskViewUI::emojiSceneObject);
    type.Field("completeEffect", &ContinuousTaskViewUI::completeEffect);
    type.Operation("OnHelp", &ContinuousTaskViewUI::OnHelp);
}

Ref<ContinuousTaskViewUI> ContinuousTaskViewUI::Instance()
{
    return engine::PerRun<Running>().widget;
}

void ContinuousTaskViewUI::OnCreate()
{
    engine::PerRun<Running>().widget = this;
    EventMgr& events = EventMgr::Instance();
    events.AddListener<OnFindItemLevelQuest>({ this, &ContinuousTaskViewUI::OnFind });
    events.AddListener<ContinuousTaskClickError>({ this, &ContinuousTaskViewUI::OnMiss });
    events.AddListener<CompleteTaskOnPassMap>({ this, &ContinuousTaskViewUI::OnPassMap });
    events.AddListener<SetContinuousTaskViewUIBgIsTop>({ this, &ContinuousTaskViewUI::OnSetIsTop });
}

void ContinuousTaskViewUI::Show(const std::string& mapId)
{
    logic.emplace(mapId);
    ShowTask();
    std::vector<std::string> pages { "quest.perfect.ring", ContinuousTaskHelpUI::RuleKey() };
    std::erase(pages, "");
    Teach(&ContinuousTaskGuideData::fastOpen, std::move(pages));
}

void ContinuousTaskViewUI::SetFindCount(int count)
{
    if (logic) {
        logic->SetFindCount(count);
        ShowTask();
    }
}

void ContinuousTaskViewUI::Teach(ContinuousTaskGuideData::Lesson lesson, std::vector<std::string> pages) const
{
    const auto lessons = NativeDataManager::GetNativeData<ContinuousTaskGuideData>();
    if (!lessons->IsDue(lesson)) {
        return;
    }
    const bool isAboutBoth = lesson == &ContinuousTaskGuideData::levelQuestFind;
    LevelPopupView guide(engine::TypeOf<ContinuousTaskGuide>(), ViewDatas::Of(Rect(), std::move(pages), isAboutBoth));
    guide.ShowOnce(
        [lessons, lesson] { return !lessons->IsDue(lesson); }, [lessons, lesson] { lessons->SetGiven(lesson); });
    LevelManager::Instance()->AddPopupViewInQueueTask(
        LevelPopSort::ContinuousTaskGuide, std::move(guide), QueueTaskScenesType::Normal);
}

void ContinuousTaskViewUI::OnUpdate()
{
    if (!logic || !LevelScreen::IsWatched()) {
        return;
    }
    logic->Pass(engine::Clock::Step());
    if (ContinuousTaskLogic::HasTimeLimit()) {
        if (logic->RemainTime() == 0) {
            ShowLoss(logic->OnTimeCountDown());
        }
        timeText->SetText(TimeUtil::ShortCountdown(logic->RemainTime()));
    }
}

// Finds.

void ContinuousTaskViewUI::OnFind(const OnFindItemLevelQuest& event)
{
    if (!logic) {
        return;
    }
    bool isSpecial = false;
    EventMgr::Instance().Raise(
        IsLevelQuestTreasure([&](const std::string& nameId) { isSpecial = nameId == event.nameId; }));
    const ContinuousTaskViewData find = logic->OnFindTreasure(isSpecial, event.findCount);

    const engine::Vector3 place = event.findItemPoss.front();
    ShowPraise(find, place);
    coroutines.push_back(StartRoutine(ShowFind(find, place)));
    if (find.isLast) {
        paidCoins += find.CanGetCoinCount;
        if (!reward.IsRunning()) {
            reward = StartRoutine(ShowRewards());
        }
    }
    if (isSpecial) {
        StartRoutine(TeachSpecialFind());
    }
}

engine::Task<> ContinuousTaskViewUI::ShowFind(ContinuousTaskViewData find, engine::Vector3 place)
{
    if (find.isLast) {
        TryMoveItemInScreen();
    }
    if (find.isLast || Column()->IsShow(Rect())) {
        FlySpark(place);
    }
    co_await engine::Seconds(double { FlightSeconds });
    Bump();
    RefreshFindCountText(static_cast<int>(find.schedule.size()), find.maxPoint);
    co_await engine::Seconds(UntilRing);
    SetFillAmount(find.schedule, find.maxPoint, true);
    coin_text->SetText(std::to_string(find.CanGetCoinCount));
    if (find.isLast) {
        co_await engine::Seconds(FullRingTime);
        if (logic->LevelData().findTreasure.empty()) {
            ShowTask();
        }
    }
}

/// What is earned while others have their turn flies together.
engine::Task<> ContinuousTaskViewUI::ShowRewards()
{
    while (paidCoins > 0) {
        QuestTurn turn;
        co_await engine::Seconds(UntilReward);
        turn.Ask(LevelPopSort::ContinuousTask);
        co_await turn.Come();
        co_await FlyCoins(coinStartPos);
    }
    TryMoveItemOutScreen();
}

engine::Task<> ContinuousTaskViewUI::TeachSpecialFind()
{
    co_await engine::Seconds(UntilLesson);
    Teach(&ContinuousTaskGuideData::levelQuestFind, { "quest.perfect.special" });
}

void ContinuousTaskViewUI::ShowPraise(const ContinuousTaskViewData& find, const engine::Vector3& place)
{
    const bool isSpecial = find.eFindTreasureType() == EFindTreasureType::Special;
    if (!isSpecial && !find.isLast) {
        return;
    }
    engine::Destroy(praise);
    praise = engine::Instantiate(completeEffect, Ref<Object>(&LevelScreen::Current()->GetObject()));
    const TaskCompleteEffectType last = isSpecial ? TaskCompleteEffectType::Amazing : TaskCompleteEffectType::Nice;
    praise->GetComponent<ContinuousTaskCompleteEffectViewUI>()->Show(
        place, find.isLast ? last : TaskCompleteEffectType::Good);
}

// Losses.

void ContinuousTaskViewUI::OnMiss(const ContinuousTaskClickError&)
{
    if (const int lost = logic ? logic->OnContinuousTaskClickError() : 0; lost > 0) {
        ShowLoss(lost);
    }
}

void ContinuousTaskViewUI::ShowLoss(int lost)
{
    for (engine::Routine& find : std::exchange(coroutines, {})) {
        find.Stop();
    }
    ShowTask();
    const std::size_t points = std::min(static_cast<std::size_t>(lost), continuousTaskViewUIPointImages.size());
    for (std::size_t i = 0; i < points; ++i) {
        continuousTaskViewUIPointImages[i]->ClickError();
    }
    if (lost > 0 && lost >= GameConfig::GetConfig<ContinuousTaskRemoteConfig>()->is_show_emoji_count) {
        emojiSceneObject->SetActive(true);
        EngineExtensions::StartDelayed(*this, FaceTime, { this, [this] { emojiSceneObject->SetActive(false); } });
    }
}

void ContinuousTaskViewUI::OnPassMap(const CompleteTaskOnPassMap&)
{
    if (logic) {
        logic->OnCompleteTaskOnPassMap();
    }
}

// The ring.

void ContinuousTaskViewUI::ShowTask()
{
    const ContinuousTaskLevelData& task = logic->LevelData();
    const int count = task.GetCurrentTaskFindPointMax();
    InitPoint(count);
    SetFillAmount(task.findTreasure, count, false);
    RefreshFindCountText(task.GetFindCount(), count);
    coin_text->SetText(std::to_string(task.GetCanGetCoinCount()));
}

void ContinuousTaskViewUI::InitPoint(int count)
{
    for (const auto& point : continuousTaskViewUIPointImages) {
        engine::Destroy(Ref<Object>(&point->GetObject()));
    }
    for (const Ref<Object>& line : std::exchange(lines, {})) {
        engine::Destroy(line);
    }
    continuousTaskViewUIPointImages.assign(static_cast<std::size_t>(count), {});
    const auto share = [count](int point) { return static_cast<float>(point) / static_cast<float>(count); };
    for (int i = count - 1; i >= 0; --i) { // the first point lies on top
        const Ref<Object> point = engine::Clone(continuousTaskViewUIPointImageOr, pointFather);
        point->SetActive(true);
        const auto image = point->GetComponent<ContinuousTaskViewUIPointImage>();
        image->Init(RingStart + RingLength * share(i), RingStart + RingLength * share(i + 1));
        continuousTaskViewUIPointImages[static_cast<std::size_t>(i)] = image;
    }
    for (int i = 1; i < count; ++i) {
        lines.push_back(engine::Clone(line_or, lineFather));
        lines.back()->SetActive(true);
        lines.back()->GetTransform().SetLocalAngles({ 0, 0, FirstAngle - Angles * share(i) });
    }
}

void ContinuousTaskViewUI::SetFillAmount(const Finds& schedule, int count, bool isAnimation)
{
    if (schedule.size() <= 1 || continuousTaskViewUIPointImages.size() != static_cast<std::size_t>(count)) {
        InitPoint(count);
    }
    // Settings that were fetched meanwhile may ask for less than what was found already.
    const std::size_t points = std::min(schedule.size(), continuousTaskViewUIPointImages.size());
    for (std::size_t i = 0; i < points; ++i) {
        continuousTaskViewUIPointImages[i]->Show(schedule[i], isAnimation && i + 1 == schedule.size());
    }
}

void ContinuousTaskViewUI::RefreshFindCountText(int finds, int count)
{
    if (!ContinuousTaskLogic::HasTimeLimit()) {
        timeText->SetText(engine::Format("{}/{}", finds, count));
    }
}

void ContinuousTaskViewUI::OnHelp()
{
    if (LevelScreen::IsWatched()) { // not in the quest's lesson, which lifts the ring above all views
        ViewMgr::Instance()->ShowView<ContinuousTaskHelpUI>();
    }
}

void ContinuousTaskViewUI::OnSetIsTop(const SetContinuousTaskViewUIBgIsTop& event)
{
    SetIsTop(event.isTop);
}

} // namespace vistoro
