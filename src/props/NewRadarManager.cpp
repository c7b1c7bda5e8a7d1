#include "props/NewRadarManager.h"

#include "core/EventMgr.h"
#include "core/GameForegroundCheck.h"
#include "core/ScreenNamed.h"
#include "core/ViewMgr.h"
#include "data/GameConfig.h"
#include "data/GuideData.h"
#include "data/NativeDataManager.h"
#include "data/NewRadarConfig.h"
#include "data/PlayerDataMgr.h"
#include "engine/anim/Tween.h"
#include "engine/app/App.h"
#include "engine/app/Clock.h"
#include "engine/app/Random.h"
#include "engine/scene/Template.h"
#include "engine/types/Type.h"
#include "level/LevelEvents.h"
#include "level/LevelManager.h"
#include "level/MapLevelBase.h"
#include "level/UnlockAreaManager.h"
#include "props/NewRadarActiveTip.h"
#include "props/NewRadarExitTip.h"
#include "props/NewRadarItem.h"
#include "props/NewRadarItemData.h"
#include "props/NewRadarTip.h"
#include "props/RadarImageFlyEffect.h"
#include "props/ReachForProp.h"
#include "services/Analytics.h"
#include "widgets/LevelScreen.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace vistoro {

using engine::Ref;
using engine::Vector2;

namespace {

constexpr float CameraSize = 9; // half the visible height when it shows a circle, world units
constexpr float CameraSeconds = 1;
constexpr int Attempts = 100; // to find a middle within the region

struct CurrentRadar {
    Ref<NewRadarManager> radar;
};

std::shared_ptr<NewRadarConfig> Config()
{
    return GameConfig::GetConfig<NewRadarConfig>();
}

MapLevelBase& Level()
{
    return *LevelManager::Instance()->ActiveLevelViewBase()->MapLevelBase();
}

std::vector<int> OpenAreas()
{
    std::vector<int> areas { 1, 2, 3, 4 };
    std::erase_if(areas, [](int area) { return !UnlockAreaManager::Instance()->IsOpen(area); });
    return areas;
}

} // namespace

void NewRadarManager::Describe(engine::Type<NewRadarManager>& type)
{
    type.Base<engine::Component>();
    type.Field("marker", &NewRadarManager::marker);
}

Ref<NewRadarManager> NewRadarManager::Current()
{
    return engine::PerRun<CurrentRadar>().radar;
}

void NewRadarManager::OnCreate()
{
    engine::PerRun<CurrentRadar>().radar = this;
    EventMgr& events = EventMgr::Instance();
    events.AddListener<LevelViewShowEvent>({ this, &NewRadarManager::OnLevelShown });
    events.AddListener<OnFindItemEventSuccess>({ this, &NewRadarManager::OnFind });
    events.AddListener<LevelLeaveEvent>({ this, &NewRadarManager::OnLeave });
}

void NewRadarManager::OnDestroy()
{
    if (newRadarItem) {
        engine::Destroy(Ref<engine::Object>(&newRadarItem->GetObject()));
    }
}

void NewRadarManager::OnLevelShown(const LevelViewShowEvent&)
{
    LevelManager& level = *LevelManager::Instance();
    const bool isMatch = level.currentLevelType == ELevelType::Match;
    if (!Config()->IsOpenFunction() || (!isMatch && level.currentLevelType != ELevelType::Find_It)) {
        return;
    }
    if (isMatch || NativeDataManager::GetNativeData<GuideData>()->GetIsRadarGuide()) {
        EventMgr::Instance().Raise(PropBarShowPropTypeEvent(PropType::NewRadarProp, false));
    }
    if (NewRadarActiveTip::IsReady()) {
        level.AddPopupViewInQueueTask(LevelPopSort::NewRadarActiveTip,
            LevelPopupView(engine::TypeOf<NewRadarActiveTip>()), QueueTaskScenesType::Normal);
    }
}

// Finds.

void NewRadarManager::OnFind(const OnFindItemEventSuccess&)
{
    if (!Config()->IsOpenFunction()) {
        return;
    }
    const bool isPair = LevelManager::Instance()->currentLevelType == ELevelType::Match;
    if (NativeDataManager::GetNativeData<GuideData>()->GetIsRadarGuide()) {
        AddFindItemCount(isPair ? 2 : 1);
    } else if (!isPair) {
        TryTeach();
    }
}

void NewRadarManager::TryTeach()
{
    if (Level().TreasureFindCount() < Config()->GetGuideFindCount() || std::exchange(isTaught, true)) {
        return;
    }
    EventMgr::Instance().Raise(PropBarShowPropTypeEvent(PropType::NewRadarProp, true));
    LevelManager::Instance()->AddPopupViewInQueueTask(LevelPopSort::NewRadarTip,
        LevelPopupView(ScreenNamed("NewRadarAndGlassGuide"), ViewDatas::Of(PropType::NewRadarProp)),
        QueueTaskScenesType::Normal);
}

void NewRadarManager::AddFindItemCount(int count)
{
    findItemCount += count;
    const int needed = GetThisLevelToNextLevelNeedFindCount();
    if (findItemCount < needed) {
        return;
    }
    findItemCount -= needed;
    const bool isHigher = !IsRadarLevelMax();
    AddRadarLevel(Analytics::ERadar2Activation::Free);
    if (isHigher) {
        ShowLevelUp();
    }
}

/// The radar's page may open by itself a few times a day, to remind players who don't use it.
void NewRadarManager::ShowLevelUp()
{
    LevelManager& level = *LevelManager::Instance();
    if (!isActivate && NativeDataManager::GetNativeData<NewRadarItemData>()->MayShowPopup()) {
        level.AddPopupViewInQueueTask(LevelPopSort::NewRadarTip,
            LevelPopupView(engine::TypeOf<NewRadarTip>(), ViewDatas::Of(NewRadarTip::Mode::LevelUp)),
            QueueTaskScenesType::Normal);
    } else {
        level.AddPopupViewInQueueTask(LevelPopSort::RadarImageFlyEffect,
            LevelPopupView(engine::TypeOf<RadarImageFlyEffect>()), QueueTaskScenesType::Normal);
    }
}

// Levels.

int NewRadarManager::MaxTime() const
{
    return Config()->GetCurrentLevelTime(newRadarLevel);
}

bool NewRadarManager::IsRadarLevelMax() const
{
    return newRadarLevel >= Config()->GetMaxLevel();
}

int NewRadarManager::GetThisLevelToNextLevelNeedFindCount() const
{
    return Config()->GetToLevelNeedFindCount(newRadarLevel + 1);
}

void NewRadarManager::ActivateRadar(Analytics::ERadar2Activation kind)
{
    if (std::exchange(isActivate, true)) {
        return;
    }
    Analytics::Radar2Activation(LevelManager::Instance()->CurrentPlace(), kind);
    time = 0;
    isCanShowNewRadarItem = true;
}

void NewRadarManager::Lift(Analytics::ERadar2Activation kind)
{
    if (isActivate) {
        AddRadarLevel(kind);
    } else {
        ActivateRadar(kind);
    }
}

bool NewRadarManager::UseBattery()
{
    if (!ReachForProp(PropsType::Battery)) {
        return false;
    }
    PlayerDataMgr& player = PlayerDataMgr::Instance();
    player.CostBattery(1, !isActivate);
    Analytics::BatteryUseSuccess(LevelManager::Instance()->CurrentPlace(), !isActivate, player.BatteryCount());
    Lift(Analytics::ERadar2Activation::UseItem);
    return true;
}

void NewRadarManager::AddRadarLevel(Analytics::ERadar2Activation kind)
{
    if (IsRadarLevelMax()) {
        time = static_cast<float>(MaxTime());
        return;
    }
    ++newRadarLevel;
    time = std::min(time, static_cast<float>(MaxTime()));
    Analytics::AcceleratedScan(LevelManager::Instance()->CurrentPlace(), kind, newRadarLevel);
}

// Scanning.

void NewRadarManager::OnUpdate()
{
    if (!isActivate || isCanShowNewRadarItem || newRadarItem || !IsScanSeen()) {
        return;
    }
    time += engine::Clock::Step();
    if (time >= static_cast<float>(MaxTime())) {
        time = 0;
        isCanShowNewRadarItem = true;
    }
}

/// It stands still while anything but its own page covers the level.
bool NewRadarManager::IsScanSeen() const
{
    const Ref<ViewBase> top = ViewMgr::GetTopView();
    return GameForegroundCheck::Instance()->IsForeground() && top
        && (top == LevelScreen::Current() || top == ViewMgr::Instance()->GetView<NewRadarTip>());
}

bool NewRadarManager::HasTargets() const
{
    return Level().ResidueTreasureCount() > 0;
}

void NewRadarManager::CreatNewRadarItem()
{
    const std::vector<Ref<engine::Object>> items = Level().ItemsInReach();
    if (!isCanShowNewRadarItem || items.empty()) {
        return;
    }
    const auto config = Config();
    const auto chosen = static_cast<std::size_t>(engine::Random::Whole(0, static_cast<int>(items.size())));
    const Ref<engine::Object>& target = items[chosen];
    const std::vector<MyRect> region = Region(OpenAreas(), { Level().SpriteW(), Level().SpriteH() }, config->inner_r);
    Analytics::Radar2FindSuccess(LevelManager::Instance()->CurrentPlace());
    newRadarItem = engine::Instantiate(marker)->GetComponent<NewRadarItem>();
    newRadarItem->Show(
        target, GetPoint(target->GetTransform().Position().XY(), region, config->circle_r), config->radar_r, MaxTime());
    isCanShowNewRadarItem = false;
    MoveCameraToNewRadarItem();
}

void NewRadarManager::MoveCameraToNewRadarItem(engine::Action arrived)
{
    if (!newRadarItem) {
        return;
    }
    MapLevelBase::MoveCamera(newRadarItem->GetTransform().Position().XY(), CameraSize, CameraSeconds)
        .OnComplete(std::move(arrived));
}

std::vector<MyRect> NewRadarManager::Region(const std::vector<int>& openAreas, Vector2 tile, float margin)
{
    const Vector2 inside { margin, margin };
    std::vector<MyRect> region;
    for (const std::vector<int>& block : std::initializer_list<std::vector<int>> {
             { 1 }, { 2 }, { 3 }, { 4 }, { 1, 2 }, { 3, 4 }, { 1, 3 }, { 2, 4 }, { 1, 2, 3, 4 } }) {
        if (std::ranges::includes(openAreas, block)) {
            const MyRect first = UnlockAreaManager::AreaRect(block.front(), tile);
            const MyRect last = UnlockAreaManager::AreaRect(block.back(), tile);
            region.push_back(MyRect::FromLeftBottomRightTop(first.LeftBottom() + inside, last.TopRight() - inside));
        }
    }
    return region;
}

Vector2 NewRadarManager::GetPoint(Vector2 target, const std::vector<MyRect>& region, float distance)
{
    for (int i = 0; i < Attempts; ++i) {
        const float direction = static_cast<float>(engine::Random::Whole(0, 360)) * std::numbers::pi_v<float> / 180;
        const Vector2 point =
            target + Vector2 { std::sin(direction), std::cos(direction) } * engine::Random::Decimal(0, distance);
        if (std::any_of(region.begin(), region.end(), [&](const MyRect& part) { return part.Contains(point); })) {
            return point;
        }
    }
    return target;
}

/// Whoever leaves loses the radar's level, and is asked first. Others may have a question after that.
void NewRadarManager::OnLeave(const LevelLeaveEvent& event)
{
    if (!isActivate || isLeaving || !event.leave) {
        return;
    }
    const auto leave = [this, action = std::exchange(event.leave, {})]() mutable {
        isLeaving = true;
        EventMgr::Instance().Raise(LevelLeaveEvent(action));
        isLeaving = false;
        action();
    };
    ViewMgr::Instance()->ShowView<NewRadarExitTip>({ .data = ViewDatas::Of(engine::Action(this, leave)) });
}

} // namespace vistoro
