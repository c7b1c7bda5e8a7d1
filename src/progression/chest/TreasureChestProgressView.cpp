#include "progression/chest/TreasureChestProgressView.h"

#include "core/CoroutineTools.h"
#include "core/EngineExtensions.h"
#include "core/EventMgr.h"
#include "core/TimeUtil.h"
#include "core/ViewAttribute.h"
#include "core/ViewMgr.h"
#include "data/GameConfig.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "engine/ui/RectTransform.h"
#include "level/LevelEvents.h"
#include "level/LevelManager.h"
#include "level/QueueTaskManager.h"
#include "progression/ChestConfig.h"
#include "progression/chest/ChestRewardView.h"
#include "services/Analytics.h"
#include "widgets/CoinLabelView.h"

namespace vistoro {

using engine::Ref;

namespace {

// Seconds.
constexpr double UntilNodeFills = 1.9; // while the player's mark comes up
constexpr float ScrollTime = 0.5f;
constexpr double UntilClose = 0.6; // after the next chest has opened

} // namespace

void TreasureChestProgressView::Describe(engine::Type<TreasureChestProgressView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/TreasureChestProgressView"));
    type.Field("_btnBack", &TreasureChestProgressView::_btnBack);
    type.Field("_coinLabel", &TreasureChestProgressView::_coinLabel);
    type.Field("_txtTime", &TreasureChestProgressView::_txtTime);
    type.Field("_scroller", &TreasureChestProgressView::_scroller);
    type.Field("_pfbChestProgressItem", &TreasureChestProgressView::_pfbChestProgressItem);
    type.Field("_pfbChestProgressStartItem", &TreasureChestProgressView::_pfbChestProgressStartItem);
    type.Field("skip", &TreasureChestProgressView::skip);
    type.Operation("OnSkip", &TreasureChestProgressView::OnSkip);
    type.Operation("Back", &TreasureChestProgressView::Back);
}

void TreasureChestProgressView::OnInitView()
{
    _coinLabel->InitCoinLabel({}, false);
    _scroller->SetSource(this);
    const auto closeBubble = [this](float) {
        if (_showBubbleItem) {
            _showBubbleItem->CloseBubbleWindow();
        }
    };
    _scroller->onScrolled.Add({ this, closeBubble });
}

void TreasureChestProgressView::OnShow(const ViewDatas& datas)
{
    QueueTaskManager::Instance().LockQueueTaskList(QueueTaskScenesType::Normal);
    EventMgr::Instance().AddListener<LevelPopViewCloseEvent>({ this, &TreasureChestProgressView::OnLevelClosed });
    CoroutineTools::Instance()->AddPerSecondUpdateFunction({ this, &TreasureChestProgressView::EverySecond });

    ladder = Now();
    if (datas.Get<bool>(0)) {
        reward = ChestSystem::Instance().NextReward();
    }
    if (reward) { // the record is at the next chest already: shows the one that was filled
        ladder = { std::clamp(datas.Get<int>(1), 1, CellNums() - 1), datas.Get<int>(2), false, true };
        isPlayAnimation = true;
        _btnBack->SetActive(false);
        skip->SetActive(true);
        presentation = StartRoutine(PlayChestFinishAnim());
    } else {
        Analytics::RewardChestPageOpen(LevelManager::Instance()->CurrentPlace(), ladder.isFinish ? 0 : ladder.grade,
            ChestSystem::Instance().Progress().SecondsLeft());
    }
    EverySecond();
    _scroller->Reload();
    _scroller->SetScrollDistance(DistanceTo(ladder.grade));
}

void TreasureChestProgressView::OnClose()
{
    CoroutineTools::Instance()->RemovePerSecondUpdateFunction({ this, &TreasureChestProgressView::EverySecond });
    QueueTaskManager::Instance().UnlockQueueTaskList(QueueTaskScenesType::Normal, true);
}

void TreasureChestProgressView::Back()
{
    if (!isPlayAnimation) {
        CloseSelf();
    }
}

void TreasureChestProgressView::OnSkip()
{
    presentation.Stop();
    if (!isHandedOver) {
        HandOver();
    } else {
        isPlayAnimation = false;
        CloseSelf();
    }
}

void TreasureChestProgressView::EverySecond()
{
    ChestSystem::Instance().RefreshChestStatus();
    _txtTime->SetText(TimeUtil::Countdown(ChestSystem::Instance().Progress().SecondsLeft()));
    if (!isPlayAnimation && Now() != ladder) { // a new ladder has begun
        ladder = Now();
        _scroller->RefreshVisible();
    }
}

ChestLadderState TreasureChestProgressView::Now()
{
    const PlayerChestData& progress = ChestSystem::Instance().Progress();
    return { progress.grade, progress.collect_num, progress.isFinish, false };
}

// The list. The highest grade is the first row.

int TreasureChestProgressView::CellNums()
{
    return GameConfig::GetConfig<ChestConfig>()->ChestGradeNum() + 1;
}

Ref<engine::ListCell> TreasureChestProgressView::CellFor(engine::RecyclingList& list, int index)
{
    if (index == CellNums() - 1) {
        const Ref<engine::ListCell> foot = list.TakeCell(_pfbChestProgressStartItem);
        dynamic_cast<ChestProgressStartItem&>(*foot).SetData(this);
        return foot;
    }
    const Ref<engine::ListCell> row = list.TakeCell(_pfbChestProgressItem);
    dynamic_cast<TreasureChestProgressItem&>(*row).SetData(this, IndexOf(index)); // also turns a row into its grade
    return row;
}

Ref<TreasureChestProgressItem> TreasureChestProgressView::Row(int grade) const
{
    return dynamic_cast<TreasureChestProgressItem*>(_scroller->CellAt(IndexOf(grade)).Get());
}

float TreasureChestProgressView::DistanceTo(int grade) const
{
    return (static_cast<float>(IndexOf(grade)) + 0.5f) * RowHeight - _scroller->WindowHeight() / 2;
}

void TreasureChestProgressView::ShowBubbleWindow(const Ref<TreasureChestProgressItem>& item)
{
    if (_showBubbleItem) {
        _showBubbleItem->CloseBubbleWindow();
    }
    const std::int64_t now = TimeUtil::GetCurrentTimeStamp();
    if (item != _showBubbleItem || now - _lastShowBubbleTimestamp > 1) { // a hasty finger asks only once
        Analytics::ChestClkShowBubble(item->ChestGrade());
    }
    _showBubbleItem = item;
    _lastShowBubbleTimestamp = now;
    item->ShowBubbleWindow();
}

// A chest was filled.

engine::Task<> TreasureChestProgressView::PlayChestFinishAnim()
{
    ViewMgr::Instance()->LoadView<ChestNoBgView>(); // while the head moves
    co_await engine::Frames(1); // the rows take their places
    const Ref<TreasureChestProgressItem> row = Row(ladder.grade);
    if (row) {
        row->HeadMoveAnimation();
        co_await engine::Seconds(UntilNodeFills);
        const engine::Tween filled = row->FillNode();
        co_await filled;
    }
    HandOver();
}

void TreasureChestProgressView::HandOver()
{
    isHandedOver = true;
    skip->SetActive(false);
    const Ref<TreasureChestProgressItem> row = Row(ladder.grade);
    const Ref<engine::RectTransform> chest = row ? row->ChestPicture() : Ref<engine::RectTransform>();
    ViewMgr::Instance()->ShowView<ChestNoBgView>({ .data = ViewDatas::Of(*reward, chest),
        .closed = { this, &TreasureChestProgressView::OnRewardClosed },
        .isSync = true });
}

void TreasureChestProgressView::OnRewardClosed()
{
    ChestSystem::Collect(*reward, reward->coins); // pays only if that view could not be shown
    skip->SetActive(true);
    presentation = StartRoutine(GoUp());
}

engine::Task<> TreasureChestProgressView::GoUp()
{
    const int filled = ladder.grade;
    ladder = Now();
    ladder.isLocked = ladder.grade > filled;
    _scroller->RefreshVisible();
    if (ladder.isLocked) {
        const engine::Tween climb = engine::Animate(_scroller, &engine::RecyclingList::ScrollDistance,
            &engine::RecyclingList::SetScrollDistance, DistanceTo(ladder.grade), ScrollTime);
        co_await climb;
        ladder.isLocked = false;
        if (const Ref<TreasureChestProgressItem> next = Row(ladder.grade)) {
            next->OnRefresh();
            const engine::Tween opened = next->UnLockAnimation();
            co_await opened;
            co_await engine::Seconds(UntilClose);
        }
    }
    isPlayAnimation = false;
    CloseSelf();
}

} // namespace vistoro
