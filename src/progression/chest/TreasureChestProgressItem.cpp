#include "progression/chest/TreasureChestProgressItem.h"

#include "core/EngineExtensions.h"
#include "data/GameConfig.h"
#include "engine/text/Label.h"
#include "engine/text/LocalizedLabel.h"
#include "engine/types/Format.h"
#include "engine/types/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Slider.h"
#include "progression/ChestConfig.h"
#include "progression/chest/ChestLook.h"
#include "progression/chest/ChestSystem.h"
#include "progression/chest/TreasureChestProgressView.h"
#include "widgets/AnimationCurvePreinstall.h"

namespace vistoro {

namespace {

// Seconds.
constexpr float UntilHeadMoves = 0.6f, HeadMoves = 1;
constexpr float NodeFills = 0.3f;
constexpr float LockShakes = 0.1f, LockGoes = 0.2f, BarAppears = 0.3f;
constexpr float HopTime = 0.16f, LandTime = 0.08f; // one way each
constexpr float BubbleStays = 1.6f, BubbleFades = 0.2f;

constexpr float HeadLean = 14, LockLean = 14; // degrees
constexpr float HopHeight = 46, LandDepth = 10; // canvas units
const engine::Vector3 Landed { 1.1f, 0.89f, 1 }; // it gives way by `LandDepth`

} // namespace

void TreasureChestProgressItem::Describe(engine::Type<TreasureChestProgressItem>& type)
{
    type.Base<ListCell>();
    type.Field("_imgNodeFill", &TreasureChestProgressItem::_imgNodeFill);
    type.Field("_txtNodeNum", &TreasureChestProgressItem::_txtNodeNum);
    type.Field("railBelow", &TreasureChestProgressItem::railBelow);
    type.Field("railAbove", &TreasureChestProgressItem::railAbove);
    type.Field("railEnd", &TreasureChestProgressItem::railEnd);
    type.Field("_imgChest", &TreasureChestProgressItem::_imgChest);
    type.Field("chestSprites", &TreasureChestProgressItem::chestSprites);
    type.Field("sliderSceneObject", &TreasureChestProgressItem::sliderSceneObject);
    type.Field("_txtProgress", &TreasureChestProgressItem::_txtProgress);
    type.Field("_objLock", &TreasureChestProgressItem::_objLock);
    type.Field("_objFinishMask", &TreasureChestProgressItem::_objFinishMask);
    type.Field("_objEffect", &TreasureChestProgressItem::_objEffect);
    type.Field("_cgBubble", &TreasureChestProgressItem::_cgBubble);
    type.Field("_txtRewardNum", &TreasureChestProgressItem::_txtRewardNum);
    type.Field("headPos", &TreasureChestProgressItem::headPos);
    type.Field("headStarMovePos", &TreasureChestProgressItem::headStarMovePos);
    type.Operation("OnClick", &TreasureChestProgressItem::OnClick);
}

void TreasureChestProgressItem::SetData(const engine::Ref<TreasureChestProgressView>& view, int grade)
{
    _parentView = view;
    _chestGrade = grade;
    _txtNodeNum->SetText(std::to_string(grade));
    _imgChest->SetSprite(chestSprites.at(static_cast<std::size_t>(LookOfGrade(grade))));
    CloseBubbleWindow();
    OnRefresh();
}

TreasureChestProgressItem::ChestProgressItemState TreasureChestProgressItem::GetProgressItemState() const
{
    const ChestLadderState& ladder = _parentView->Ladder();
    if (_chestGrade <= ladder.LastFilled()) {
        return ChestProgressItemState::Finish;
    }
    const bool isRunning = _chestGrade == ladder.grade && !ladder.isLocked && ChestSystem::Instance().Progress().isOpen;
    return isRunning ? ChestProgressItemState::Running : ChestProgressItemState::Lock;
}

void TreasureChestProgressItem::OnRefresh()
{
    const ChestProgressItemState state = GetProgressItemState();
    const bool isRunning = state == ChestProgressItemState::Running, isFinish = state == ChestProgressItemState::Finish;
    SetSliderFillAmount();
    EngineExtensions::UpdateActive(sliderSceneObject, isRunning);
    _objEffect->SetActive(isRunning);
    _objLock->SetActive(state == ChestProgressItemState::Lock);
    _objFinishMask->SetActive(isFinish);
    _imgNodeFill->SetFillAmount(isFinish ? 1 : 0);
    railBelow->SetActive(state != ChestProgressItemState::Lock);
    const bool isLast = _chestGrade == GameConfig::GetConfig<ChestConfig>()->ChestGradeNum();
    railAbove->SetActive(isFinish && !isLast);
    railEnd->SetActive(!isLast);
    headPos->SetActive(_parentView->Ladder().HasHead(_chestGrade));
}

void TreasureChestProgressItem::SetSliderFillAmount()
{
    const int finds = _parentView->Ladder().finds;
    const int needed = GameConfig::GetConfig<ChestConfig>()->GetChestRewardConfig(_chestGrade).collectTreasureNum;
    sliderSceneObject->SetValue(static_cast<float>(finds) / static_cast<float>(needed));
    _txtProgress->SetText(engine::Format("{0}/{1}", finds, needed));
}

void TreasureChestProgressItem::HeadMoveAnimation()
{
    engine::Transform& head = headPos->GetTransform();
    const engine::Vector3 place = head.LocalPosition();
    headPos->SetActive(true);
    head.SetLocalPosition(headStarMovePos->GetTransform().LocalPosition());
    engine::MoveLocal(head, place, HeadMoves)
        .SetDelay(UntilHeadMoves)
        .SetEase(AnimationCurvePreinstall::Instance()->headMoveAnimationCurve);
    engine::Sequence()
        .Pause(UntilHeadMoves)
        .Then(engine::RotateLocal(head, HeadLean, HeadMoves / 3))
        .Then(engine::RotateLocal(head, -HeadLean / 2, HeadMoves / 3))
        .Then(engine::RotateLocal(head, 0, HeadMoves / 3));
}

engine::Tween TreasureChestProgressItem::FillNode()
{
    return engine::FillTo(_imgNodeFill, 1, NodeFills);
}

engine::Tween TreasureChestProgressItem::UnLockAnimation()
{
    _objLock->SetActive(true);
    EngineExtensions::UpdateActive(sliderSceneObject, true);
    sliderSceneObject->GetTransform().SetLocalScale({ 0, 0, 1 });
    engine::Transform& lock = _objLock->GetTransform();
    const auto hideLock = [this, &lock] {
        lock.SetLocalScale({ 1, 1, 1 });
        _objLock->SetActive(false);
    };
    return engine::Sequence()
        .Then(engine::RotateLocal(lock, LockLean, LockShakes))
        .Then(engine::RotateLocal(lock, -LockLean, LockShakes))
        .Then(engine::RotateLocal(lock, 0, LockShakes))
        .Then(engine::ScaleTo(lock, 0, LockGoes).SetEase(engine::Ease::InBack))
        .Call({ this, hideLock })
        .Then(engine::ScaleTo(sliderSceneObject->GetTransform(), 1, BarAppears).SetEase(engine::Ease::OutBack))
        .With(Hop());
}

/// The chest is glad to be next.
engine::Tween TreasureChestProgressItem::Hop() const
{
    const auto chest = ChestPicture();
    const float ground = chest->AnchoredPosition().y;
    return engine::Sequence()
        .Then(engine::MoveAnchoredY(*chest, ground + HopHeight, HopTime).SetEase(engine::Ease::OutQuad))
        .Then(engine::MoveAnchoredY(*chest, ground, HopTime).SetEase(engine::Ease::InQuad))
        .Then(engine::MoveAnchoredY(*chest, ground - LandDepth, LandTime))
        .With(engine::ScaleTo(*chest, Landed, LandTime))
        .Then(engine::MoveAnchoredY(*chest, ground, LandTime))
        .With(engine::ScaleTo(*chest, 1, LandTime));
}

void TreasureChestProgressItem::OnClick()
{
    _parentView->ShowBubbleWindow(this);
}

void TreasureChestProgressItem::ShowBubbleWindow()
{
    const int coins = GameConfig::GetConfig<ChestConfig>()->GetChestRewardConfig(_chestGrade).num;
    if (coins == 0) {
        return;
    }
    _txtRewardNum->SetText(std::to_string(coins));
    engine::KillTweens(_cgBubble);
    EngineExtensions::UpdateActive(_cgBubble, true);
    _cgBubble->SetAlpha(1);
    engine::FadeTo(_cgBubble, 0, BubbleFades).SetDelay(BubbleStays);
}

void TreasureChestProgressItem::CloseBubbleWindow()
{
    engine::KillTweens(_cgBubble);
    _cgBubble->SetAlpha(0);
}

engine::Ref<engine::RectTransform> TreasureChestProgressItem::ChestPicture() const
{
    return engine::RectTransform::Of(&_imgChest->GetObject());
}

void ChestProgressStartItem::Describe(engine::Type<ChestProgressStartItem>& type)
{
    type.Base<ListCell>();
    type.Field("head", &ChestProgressStartItem::head);
    type.Field("text", &ChestProgressStartItem::text);
}

void ChestProgressStartItem::SetData(const engine::Ref<TreasureChestProgressView>& view)
{
    parentView = view;
    OnRefresh();
}

void ChestProgressStartItem::OnRefresh()
{
    head->SetActive(parentView->Ladder().HasHead(0));
    text->SetKey(ChestSystem::Instance().CompleteChest() ? "chest.closed" : "chest.how");
}

} // namespace vistoro
