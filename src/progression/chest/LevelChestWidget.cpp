#include "progression/chest/LevelChestWidget.h"

#include "core/CoroutineTools.h"
#include "core/EventMgr.h"
#include "core/GameDefine.h"
#include "core/MusicManager.h"
#include "core/TimeUtil.h"
#include "core/UIGray.h"
#include "core/ViewMgr.h"
#include "data/GameConfig.h"
#include "engine/scene/ObjectPool.h"
#include "engine/scene/Scenes.h"
#include "engine/text/Label.h"
#include "engine/types/Format.h"
#include "engine/types/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "level/LevelEvents.h"
#include "level/LevelManager.h"
#include "level/MapLevelBase.h"
#include "progression/ChestConfig.h"
#include "progression/chest/ChestLook.h"
#include "progression/chest/ChestRewardView.h"
#include "progression/chest/TreasureChestProgressView.h"
#include "widgets/LevelScreen.h"
#include "widgets/MoveEffect.h"

namespace vistoro {

using engine::Ref;
using engine::Vector3;

namespace {

// Seconds.
constexpr float StayInSight = 6; // once it has come in for a find
constexpr float SparkFades = 0.6f;
constexpr double UntilLadder = 0.3; // after the spark has landed
constexpr double UntilNextReward = 1.5; // one that was left behind, after the level or the last one
constexpr float BumpTime = 0.15f;
constexpr float FadeTime = 0.25f; // when a chest is handed over

constexpr float BumpScale = 0.9f;

/// The marks in the level's scene that lead around its middle.
const std::vector<Vector3>& WayAcrossPicture()
{
    std::vector<Vector3>& way = GameDefine::TreasureCollectEffectTweenPath();
    const auto shell = LevelManager::Instance()->ActiveLevelViewBase();
    if (way.empty() && shell) {
        if (const Ref<engine::Object> marks = shell->MapLevelBase()->Scene()->Find("TreasurePath")) {
            for (const Ref<engine::Object>& mark : marks->Children()) {
                way.push_back(mark->GetTransform().Position());
            }
        }
    }
    return way;
}

} // namespace

void LevelChestWidget::Describe(engine::Type<LevelChestWidget>& type)
{
    type.Base<Component>();
    type.Field("moveEffect", &LevelChestWidget::moveEffect);
    type.Field("_chestIcon", &LevelChestWidget::_chestIcon);
    type.Field("chestSprites", &LevelChestWidget::chestSprites);
    type.Field("_progressBar", &LevelChestWidget::_progressBar);
    type.Field("_progressCount", &LevelChestWidget::_progressCount);
    type.Field("_timeText", &LevelChestWidget::_timeText);
    type.Field("_grayImgs", &LevelChestWidget::_grayImgs);
    type.Field("center", &LevelChestWidget::center);
    type.Field("_dontEffect", &LevelChestWidget::_dontEffect);
    type.Operation("OnChestBtnClick", &LevelChestWidget::OnChestBtnClick);
}

void LevelChestWidget::OnEnable()
{
    EventMgr::Instance().AddListener<FindFeedbackEvent>({ this, &LevelChestWidget::OnFind });
    EventMgr::Instance().AddListener<ChestHandOverEvent>({ this, &LevelChestWidget::OnHandOver });
    CoroutineTools::Instance()->AddPerSecondUpdateFunction({ this, &LevelChestWidget::EverySecond });
}

void LevelChestWidget::OnDisable()
{
    EventMgr::Instance().RemoveListener<FindFeedbackEvent>({ this, &LevelChestWidget::OnFind });
    EventMgr::Instance().RemoveListener<ChestHandOverEvent>({ this, &LevelChestWidget::OnHandOver });
    CoroutineTools::Instance()->RemovePerSecondUpdateFunction({ this, &LevelChestWidget::EverySecond });
}

void LevelChestWidget::OnStart()
{
    const GameType mode = LevelManager::Instance()->currentGameType;
    // Only these have chests. In others we don't even ask for one, since the first question begins a ladder.
    const bool hasChests = mode == GameType::FindIt || mode == GameType::Match;
    // One that was earned is still handed over when the settings have ended the chests.
    if (!hasChests || (!ChestSystem::Instance().IsEnable() && !ChestSystem::Instance().NextReward())) {
        GetObject().SetActive(false);
        return;
    }
    moveEffect->AddTransform(engine::RectTransform::Of(&GetObject()), MoveEffect::RightSort::Chest);
    EverySecond();
    StartRoutine(OfferNextReward());
}

// What it shows.

/// The clock decides when a new ladder begins, also after the program has slept.
void LevelChestWidget::EverySecond()
{
    ChestSystem::Instance().RefreshChestStatus();
    UpdateChestStatus();
}

void LevelChestWidget::UpdateChestStatus()
{
    const ChestSystem& chests = ChestSystem::Instance();
    _timeText->SetText(TimeUtil::Countdown(chests.Progress().SecondsLeft()));
    if (!isHandingOver) {
        RefreshChestGray(chests.CompleteChest());
        ShowProgress(chests.Progress().grade, chests.Progress().collect_num);
    }
}

void LevelChestWidget::ShowProgress(int grade, int finds)
{
    const int needed = GameConfig::GetConfig<ChestConfig>()->GetChestRewardConfig(grade).collectTreasureNum;
    _chestIcon->SetSprite(chestSprites.at(static_cast<std::size_t>(LookOfGrade(grade))));
    const bool isComplete = !isHandingOver && ChestSystem::Instance().CompleteChest();
    _progressBar->SetValue(isComplete ? 0 : static_cast<float>(finds) / static_cast<float>(needed));
    _progressCount->SetText(isComplete ? std::string() : engine::Format("{0}/{1}", finds, needed));
}

void LevelChestWidget::RefreshChestGray(bool isGray)
{
    for (const Ref<engine::Image>& image : _grayImgs) {
        (isGray ? UIGray::SetUIGray : UIGray::Recovery)(image);
    }
}

void LevelChestWidget::OnChestBtnClick()
{
    if (!isHandingOver) {
        ViewMgr::Instance()->ShowView<TreasureChestProgressView>();
    }
}

// Finds.

/// A chest that is filled while another one is handed over waits for the end of that.
void LevelChestWidget::OnFind(const FindFeedbackEvent& event)
{
    ChestSystem& chests = ChestSystem::Instance();
    const bool isAnotherWaiting = isHandingOver || chests.NextReward();
    const auto filled = chests.AddFindProgress(event.gameType == GameType::Match ? 2 : 1);
    if (filled && !isAnotherWaiting) {
        isHandingOver = true;
        StartRoutine(Fill(event.position, *filled, std::exchange(event.success, {})));
    } else {
        UpdateChestStatus();
    }
}

engine::Task<> LevelChestWidget::Fill(Vector3 from, ChestSystem::Filled filled, engine::Action goOn)
{
    const QueueLock popupsWait(QueueTaskScenesType::Normal); // such as that of an area which this find opens
    ViewMgr::Instance()->LoadView<TreasureChestProgressView>(); // while the spark flies
    moveEffect->OnlyItemMove(engine::RectTransform::Of(&GetObject()), true, {}, StayInSight);
    const engine::Tween flight = SendSpark(from);
    co_await flight;
    ShowProgress(filled.grade, filled.collectNum);
    Bump();
    co_await engine::Seconds(UntilLadder);
    const auto show = [this, filled, goOn] { ShowLadder(filled, goOn); };
    LevelManager::Instance()->AddActionInQueueTask(
        { this, show }, LevelPopSort::TreasureChestProgress, QueueTaskScenesType::Normal);
}

engine::Tween LevelChestWidget::SendSpark(const Vector3& from) const
{
    const auto place = engine::RectTransform::Of(&GetObject());
    Vector3 goal = moveEffect->GetWorldSpacePosition(place, true);
    goal = goal + (_chestIcon->GetTransform().Position() - place->Position());
    std::vector<Vector3> way { from };
    for (const Vector3& mark : WayAcrossPicture()) {
        way.push_back({ mark.x, mark.y, goal.z });
    }
    way.push_back(goal);

    const Ref<engine::Object> screen(&LevelScreen::Current()->GetObject());
    const Ref<engine::Object> spark = GameDefine::CommonPool().Spawn("Effects/FindSpark", screen);
    spark->GetTransform().SetPosition(from);
    MusicManager::Instance()->PlayEffectMusic(ESoundType::spark);
    const auto land = [spark] {
        GameDefine::CommonPool().DespawnLater(spark, SparkFades, &ViewMgr::ViewPool()->GetObject());
    };
    return engine::MoveWorldPath(spark, way, GameDefine::FindTreasureBigEffectFly2ChestTime)
        .SetEase(engine::Ease::InOutSine)
        .OnComplete(land);
}

void LevelChestWidget::Bump()
{
    engine::KillTweens(center);
    center->GetTransform().SetLocalScale({ 1, 1, 1 });
    engine::ScaleTo(center, BumpScale, BumpTime).SetLoops(2, engine::Loop::BackAndForth);
    _dontEffect->SetActive(false);
    _dontEffect->SetActive(true);
}

void LevelChestWidget::ShowLadder(const ChestSystem::Filled& filled, const engine::Action& goOn)
{
    const auto othersWait = std::make_shared<std::optional<QueueLock>>(QueueTaskScenesType::Normal);
    const auto closed = [this, goOn, othersWait] {
        isHandingOver = false;
        UpdateChestStatus();
        goOn(); // first, so that the end of the map comes before the popups that wait
        othersWait->reset();
        StartRoutine(OfferNextReward());
    };
    ViewMgr::Instance()->ShowView<TreasureChestProgressView>(
        { .data = ViewDatas::Of(true, filled.grade, filled.collectNum), .closed = { this, closed }, .isSync = true });
}

/// It only turns invisible: finds count all the time.
void LevelChestWidget::OnHandOver(const ChestHandOverEvent& event)
{
    isHandingOver = false;
    UpdateChestStatus();
    engine::FadeTo(GetComponent<engine::CanvasGroup>(), event.isRunning ? 0 : 1, FadeTime);
}

engine::Task<> LevelChestWidget::OfferNextReward()
{
    co_await engine::Seconds(UntilNextReward);
    co_await engine::Until(&LevelScreen::IsWatched); // the player may be taking it from the ladder
    const std::optional<ChestReward> reward = ChestSystem::Instance().NextReward();
    if (!reward && !ChestSystem::Instance().IsEnable()) {
        EventMgr::Instance().Raise(MoveEffectRemoveTransform(engine::RectTransform::Of(&GetObject())));
        GetObject().SetActive(false);
    }
    if (!reward || isHandingOver) {
        co_return;
    }
    const LevelPopupView::CloseCallback closed { this, [this](const engine::Action& next) {
                                                    next();
                                                    StartRoutine(OfferNextReward());
                                                } };
    const auto icon = engine::RectTransform::Of(&_chestIcon->GetObject());
    LevelManager::Instance()->AddPopupViewInQueueTask(LevelPopSort::ChestReward,
        LevelPopupView(engine::TypeOf<ChestView>(), closed, ViewDatas::Of(*reward, icon)), QueueTaskScenesType::Normal);
}

} // namespace vistoro
