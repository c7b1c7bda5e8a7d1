#include "modes/events/MapLevelEvents.h"

#include "core/EventMgr.h"
#include "core/SerializeTools.h"
#include "core/ViewMgr.h"
#include "data/AllConfigManager.h"
#include "data/EventsRemoteConfig.h"
#include "data/EventsTypesLevelConfig.h"
#include "data/GameConfig.h"
#include "data/PlayCountMgr.h"
#include "engine/app/Random.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"
#include "level/EliminateManager.h"
#include "level/GameTouchManager.h"
#include "level/InteractionItem.h"
#include "level/LevelEvents.h"
#include "level/LevelManager.h"
#include "level/LevelStatisticsData.h"
#include "level/LevelViewBase.h"
#include "level/LoadingView.h"
#include "services/Analytics.h"

#include <algorithm>
#include <cstdlib>
#include <limits>
#include <sstream>

namespace vistoro {

using engine::Object;
using engine::Ref;
using engine::Vector2;
using engine::Vector3;

namespace {

constexpr float UsualCameraSize = 9;
constexpr int UsualCount = 10; // things in a level that the settings don't list
constexpr int PartThatRides = 5; // at most one thing in five

/// `count` of them, each at most once, in a new order.
template <class T> std::vector<T> Draw(std::vector<T> all, std::size_t count)
{
    count = std::min(count, all.size());
    for (std::size_t i = 0; i < count; ++i) {
        std::swap(all[i],
            all[static_cast<std::size_t>(engine::Random::Whole(static_cast<int>(i), static_cast<int>(all.size())))]);
    }
    all.resize(count);
    return all;
}

} // namespace

MapLevelEvents::MapLevelEvents(std::string theme, EventsAsset::Maps levels)
    : OneGoMapLevel({ levels.front()->MapID(), EMainType::Free, &levels.front()->CurrentMapAsset(),
        &levels.front()->CurrentSceneAsset(), &levels.front()->CurrentAdapterAsset() }),
      curTheme(std::move(theme)),
      allLevelAsset(std::move(levels))
{
}

int MapLevelEvents::GetCurrentMapLevel() const
{
    return LevelManager::Instance()->eventsAnalyticsData.PassCount();
}

int MapLevelEvents::ListIndex() const
{
    const auto config = AllConfigManager::eventsTypesLevelConfig();
    int index = 0;
    for (const EventsTypeLevel& theme : config ? config->allThemeLevels : std::vector<EventsTypeLevel>()) {
        const auto found = std::ranges::find(theme.Levels, SceneId(), &EventLevelData::scene_id);
        index = found != theme.Levels.end() ? static_cast<int>(found - theme.Levels.begin()) : index;
    }
    return index;
}

/// The levels of a day are one play.
int MapLevelEvents::CountPlay()
{
    if (curLevelIndex > 0) {
        return 0;
    }
    PlayCountMgr::Instance().AddEventsPlayCount();
    return PlayCountMgr::Instance().GetEventsPlayCount();
}

LevelPlace MapLevelEvents::Place() const
{
    LevelPlace place = MapLevelBase::Place();
    place.mapID = SceneId();
    return place;
}

LevelFiles MapLevelEvents::FilesOf(std::size_t index) const
{
    const EventsMapAsset& level = *allLevelAsset[index];
    return { level.MapID(), EMainType::Free, &level.CurrentMapAsset(), &level.CurrentSceneAsset(),
        &level.CurrentAdapterAsset() };
}

// The things.

/// From the setting "5_5_10", one number for each level.
int MapLevelEvents::WantedCount() const
{
    if (isdebug) {
        return std::numeric_limits<int>::max();
    }
    std::istringstream numbers(GameConfig::GetConfig<EventsRemoteConfig>()->level_treasures_number);
    std::string number;
    for (int i = 0; i <= curLevelIndex; ++i) {
        if (!std::getline(numbers, number, '_')) {
            return UsualCount;
        }
    }
    const int count = std::atoi(number.c_str());
    return count > 0 ? count : UsualCount;
}

void MapLevelEvents::OnSceneLoaded()
{
    OneGoMapLevel::OnSceneLoaded();
    curEventsLevelData = SerializeTools::JsonStringToObj<EventsLevelData>(AdapterText(curTheme + "_treasure_pos"));
    const auto& layouts = curEventsLevelData.allLevelDatas;
    const auto layout = std::ranges::find(layouts, SceneId(), &EventsOneLevelData::sceneId);
    if (layout == layouts.end()) {
        throw engine::KeyNotFound("Events不存在对应场景对ID：" + SceneId());
    }
    Analytics::DailyEventsStart(SceneId(), curLevelIndex + 1);

    KeepItemsOnAnimationsAsSights();
    SetCameraArea(layout->showAreas);
    InitCamera(layout->cameraPos, layout->orthographic_size > 0 ? layout->orthographic_size : UsualCameraSize);
    ShowThings(*layout);
}

void MapLevelEvents::SetCameraArea(const std::string& showAreas) const
{
    float left = 0, bottom = 0, right = 0, top = 0;
    if (std::sscanf(showAreas.c_str(), "%f-%f|%f-%f", &left, &bottom, &right, &top) == 4 && left >= 1 && bottom >= 1
        && right >= left && top >= bottom) {
        const auto corner = [this](float x, float y) { return Vector2 { x * SpriteW(), y * SpriteH() }; };
        GameTouchManager::Instance()->StartTouch(corner(left - 1, bottom - 1), corner(right, top));
    } else {
        engine::Log::Error("events关卡视口范围解析失败。" + showAreas); // the whole picture stays open
    }
}

void MapLevelEvents::ShowThings(EventsOneLevelData level)
{
    const auto wanted = static_cast<std::size_t>(WantedCount());
    const auto riding = Draw(level.followUpEventsPosData, wanted / PartThatRides);
    const auto lying = Draw(std::move(level.fixedTreasureDatas), wanted - riding.size());
    ClearCarriers(level); // before new things get the same names
    for (const FixedEventsPosData& thing : lying) {
        Show(PlaceItem(thing.prefabName, SceneObject("Treasures"), thing.pos, thing.sortingOrder,
                 level.scaling.Find(thing.prefabName)),
            thing.prefabName);
    }
    LoadFollowUpTreasures(level, riding);
    HideLookalikes();
    allShowTreasureCount = ResidueTreasureCount(); // fewer when there was no room
    if (allShowTreasureCount == 0) {
        throw engine::KeyNotFound("there is nothing to find in " + SceneId());
    }
}

/// The scene's own ones make room for those that come with the things.
void MapLevelEvents::ClearCarriers(const EventsOneLevelData& level) const
{
    for (const FollowUpEventsPosData& each : level.followUpEventsPosData) {
        while (const Ref<Object> old = Scene()->FindObject(each.goodsName)) {
            EliminateManager::Instance()->ReMoveItem(old);
            engine::DestroyNow(old);
        }
    }
}

void MapLevelEvents::LoadFollowUpTreasures(
    const EventsOneLevelData& level, const std::vector<FollowUpEventsPosData>& chosen)
{
    if (level.followUpPrefabName.empty()) {
        return;
    }
    const auto source = CurrentAdapterAssetBundle()->Find<engine::Template>(level.followUpPrefabName);
    const Ref<Object> all = engine::Instantiate(source, SceneObject("Treasures"));
    for (const Ref<Object>& carrier : all->Children()) {
        EliminateManager::Instance()->AddLevelItemSprite(carrier, true);
        for (const auto& tappable : carrier->FindComponents<InteractionItem>()) {
            const Ref<Object> item(&tappable->GetObject());
            const bool isChosen = std::ranges::any_of(chosen, [&](const FollowUpEventsPosData& each) {
                return each.goodsName == carrier->Name() && each.prefabName == item->Name();
            });
            item->SetActive(isChosen);
            if (isChosen) {
                Show(item, item->Name());
            }
        }
    }
}

/// Among the sights are things like those asked for, and a tap on them would count as a miss.
void MapLevelEvents::HideLookalikes() const
{
    for (const auto& sight : SceneObject("TreasuresOnWhatAnimation")->FindComponents<InteractionItem>(true)) {
        if (allShowTreDic.Contains(sight->GetObject().Name())) {
            sight->GetObject().SetActive(false);
        }
    }
}

void MapLevelEvents::Show(const Ref<Object>& item, const std::string& kind)
{
    item->SetName(kind);
    if (const auto tappable = item->FindComponent<InteractionItem>()) {
        tappable->SetInteractionEffect(InteractionEffect::Events);
    }
    Hide(item);
    ++allShowTreDic[kind];
    ++missing[kind];
}

// Playing.

void MapLevelEvents::FindItem(const Ref<Object>& item)
{
    if (!Take(item)) {
        return;
    }
    const std::string kind = item->Name();
    const int all = allShowTreDic[kind], left = --missing[kind];
    const bool isLast = ResidueTreasureCount() == 0;
    if (const Ref<LevelViewBase> view = View(); view && isLast) {
        view->SetViewClickable(false);
    }
    TellFind({ kind, { item }, all, all - left, left == 0 },
        isLast ? engine::Action(this, &MapLevelEvents::OnPassMap) : engine::Action());
}

// From level to level.

void MapLevelEvents::ReportEnd(bool isPassed)
{
    const double now = LevelStatisticsData::Current().mapTime;
    Analytics::DailyEventsEnd(SceneId(), curLevelIndex + 1, isPassed, now - std::exchange(lastLevelPassTime, now));
}

void MapLevelEvents::OnPassMap()
{
    ReportEnd(true);
    if (curLevelIndex + 1 < LevelCount()) {
        LevelManager::Instance()->ShowEventsInterstitialAD({ this, [this] { CloseCurtain(curLevelIndex + 1); } });
    } else {
        EventMgr::Instance().Raise(EventsPassEvent(SceneId()));
    }
}

void MapLevelEvents::ClickedShowAllTre()
{
    isdebug = !isdebug;
    CloseCurtain(curLevelIndex);
}

void MapLevelEvents::CloseCurtain(int next)
{
    ViewMgr::Instance()->ShowView<LoadingView>(
        { .opened = { this, [this, next](const Ref<LoadingView>& curtain) {
                         curtain->covered.Add({ this, [this, next] { Load(next); } });
                     } } });
}

void MapLevelEvents::Load(int next)
{
    LevelManager::Instance()->UnLoadCurrentEventsLevel(
        { this, [this, next] {
             curLevelIndex = next;
             SetFiles(FilesOf(static_cast<std::size_t>(curLevelIndex)));
             AllowNextLoad();
             LoadLevel({ this, &MapLevelEvents::OnNextLoaded }, { this, &MapLevelEvents::OnNextFailed });
         } });
}

void MapLevelEvents::OnNextLoaded()
{
    LevelManager::Instance()->ResetADTime();
    if (const Ref<LevelViewBase> view = View()) {
        view->SetViewClickable(true);
        view->RefreshDataAtNext();
    }
    if (const auto curtain = ViewMgr::Instance()->GetView<LoadingView>()) {
        curtain->CloseLoading();
    }
}

void MapLevelEvents::OnNextFailed()
{
    EventsMapAsset& level = *allLevelAsset[static_cast<std::size_t>(curLevelIndex)];
    level.DeleteLevelFiles(); // so that all of it comes anew
    level.CurrentAdapterAsset().TryDelFile();
}

void MapLevelEvents::OnUnLoadLeveled()
{
    OneGoMapLevel::OnUnLoadLeveled();
    curEventsLevelData = {};
    allShowTreDic = missing = {};
    allShowTreasureCount = 0;
}

} // namespace vistoro
