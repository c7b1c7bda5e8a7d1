#include "modes/findit/MapLevelFindIt.h"

#include "content/GameAssetMgr.h"
#include "core/CoreEvents.h"
#include "core/CoroutineTools.h"
#include "core/EventMgr.h"
#include "core/GameDefine.h"
#include "core/GameLog.h"
#include "core/ScreenNamed.h"
#include "data/BeCommonRemoteConfig.h"
#include "data/GameConfig.h"
#include "data/GameGlobalData.h"
#include "data/PlayCountMgr.h"
#include "data/SimpleRedData.h"
#include "engine/anim/Tween.h"
#include "engine/render/Camera.h"
#include "engine/render/Texture.h"
#include "engine/storage/Files.h"
#include "engine/types/NumberText.h"
#include "level/GameTouchManager.h"
#include "level/InteractionItem.h"
#include "level/LevelManager.h"
#include "level/LevelPopups.h"
#include "level/LevelViewBase.h"
#include "level/QueueTaskManager.h"
#include "level/UnlockAreaManager.h"
#include "modes/findit/FinditGuides.h"
#include "services/Analytics.h"
#include "services/FirebaseUtil.h"

#include <algorithm>
#include <set>

namespace vistoro {

using engine::Object;
using engine::Ref;
using engine::Vector2;
using engine::Vector3;

namespace {

/// Finds at which the second, third and fourth quarter open. `LevelFiles::Mistakes` in tools/contentpack has
/// them too, and sees to it that every map hides enough before each.
constexpr std::array UnlockStages { 20, 50, 100 };

constexpr float SecondsToArea = 1; // for the camera
constexpr double UntilCoverOpens = 0.3; // it takes a breath, and parts on arrival
constexpr double SecondsToLook = 3; // the clouds are gone after one
constexpr float ArrivalSize = 12; // of the camera, which zooms out to it if it was closer

/// The texts in which ids of riding things hold their places.
std::string PlaceText(const Object& object)
{
    const Vector3 place = object.GetTransform().Position();
    return engine::NumberText(place.x) + engine::NumberText(place.y);
}

} // namespace

MapLevelFindIt::MapLevelFindIt(LevelFiles files, LevelFiles::File treasurePos)
    : ResumableMapLevel(std::move(files)),
      treasurePos(std::move(treasurePos))
{
}

std::string MapLevelFindIt::GetItemName(const std::string& kind) const
{
    return ILData::NameOf(levelData.ILDatas, kind);
}

// Loading.

engine::Task<> MapLevelFindIt::LoadLevelBefore()
{
    ReadLevelData();
    co_return;
}

void MapLevelFindIt::ReadLevelData()
{
    const std::string path = treasurePos->UsablePath();
    std::string text;
    if (treasurePos->IsPackageAsset()) {
        if (const auto asset = GameAssetMgr::Instance()->LoadAsset<engine::TextAsset>(path)) {
            text = asset->Text();
        }
    } else {
        text = engine::Files::ReadText(path);
    }
    try {
        levelData = LevelAndUI::LevelData::Read(text);
    } catch (...) {
        treasurePos->TryDelFile(); // so that it comes anew
        throw;
    }
}

void MapLevelFindIt::OnSceneLoaded()
{
    ResumableMapLevel::OnSceneLoaded();
    GameGlobalData::LocalData().ResetRateFindTreasureNo();

    areas.SetTile({ SpriteW(), SpriteH() });
    BeginUserData(false);
    InitCamera(levelData.cameraPos, levelData.cameraSize > 5 ? levelData.cameraSize : 6);
    LoadAnimationTreasures();
    for (const LevelItemData& item : levelData.findItem) {
        LoadItem(item, SceneObject("Treasures"));
    }
    for (const LevelItemData& item : userData->randomItem) {
        LoadItem(item, SceneObject("RandomTreasures"));
    }
    if (!HasPassed()) {
        InitMapArea();
    }
    Analytics::SetUserProperty("picture", MapID());
}

/// The record of this play, in line with today's file of the level.
void MapLevelFindIt::BeginUserData(bool isNewData)
{
    userData = MapMainLevelData::Of(MapID(), isNewData);
    userData->PlaceRandomItems(levelData.randomItem, levelData.randomPosAndOder);
    userData->allItemCount = levelData.AllCount();
    userData->Save(true);
}

/// Things that ride on the scenery are in the scene already; those found before go.
void MapLevelFindIt::LoadAnimationTreasures()
{
    engine::OrderedMap<std::string, Ref<Object>> riding; // by id
    std::map<std::string, std::string> newIDs;
    for (const Ref<Object>& carrier : SceneObject("TreasuresOnWhatAnimation")->Children()) {
        const Ref<InteractionItem> tappable = carrier->FindComponent<InteractionItem>();
        if (!tappable) {
            GameLog::LogError(carrier->Name());
            continue;
        }
        const Ref<Object> item(&tappable->GetObject());
        const std::string id = item->Name() + "-" + PlaceText(*item);
        if (riding.Contains(id)) {
            GameLog::LogError("two things have the id '" + id + "'");
            continue;
        }
        tappable->SetInteractionEffect(InteractionEffect::Animation);
        newIDs.emplace(carrier->Name() + PlaceText(*carrier), id);
        riding.Set(id, item);
    }

    std::vector<std::string> levelIDs;
    for (const auto* list : { &levelData.findItem, &userData->randomItem }) {
        for (const LevelItemData& item : *list) {
            levelIDs.push_back(item.ID);
        }
    }
    for (const auto& [id, item] : riding) {
        levelIDs.push_back(id);
    }
    userData->IntegrationData(levelIDs, newIDs);

    for (const auto& [id, item] : riding) {
        const std::vector<std::string>& found = userData->findItemID;
        if (std::find(found.begin(), found.end(), id) != found.end()) {
            engine::Destroy(item);
        } else {
            items[item.Get()] = { id, item->Name(), {}, 0, 0 };
            areas.Add(item, item->Name());
        }
    }
}

void MapLevelFindIt::LoadItem(const LevelItemData& data, const Ref<Object>& parent)
{
    const std::vector<std::string>& found = userData->findItemID;
    if (std::find(found.begin(), found.end(), data.ID) != found.end()) {
        return;
    }
    const Ref<Object> item =
        PlaceItem(data.prefabName, parent, data.pos, data.sortingOrder, levelData.scaling.Find(data.prefabName));
    item->GetTransform().SetLocalAngles({ 0, 0, data.rotat });
    items[item.Get()] = data;
    areas.Add(item, data.prefabName);
}

void MapLevelFindIt::InitMapArea()
{
    const MyRect open =
        UnlockAreaManager::Instance()->UnlockMapInit(GetLockAreaNum(), { SpriteW(), SpriteH() }, HasWaves());
    GameTouchManager::Instance()->SetArea(open.LeftBottom(), open.TopRight());
}

void MapLevelFindIt::OnUnLoadLevelBefore()
{
    ResumableMapLevel::OnUnLoadLevelBefore();
    arriving.Stop();
    if (userData) {
        userData->Save(true);
    }
}

void MapLevelFindIt::OnUnLoadLeveled()
{
    ResumableMapLevel::OnUnLoadLeveled();
    UnlockAreaManager::Instance()->ClearUnlockArea();
    items.clear();
    areas.Clear();
}

// Quarters.

bool MapLevelFindIt::HasPassed() const
{
    return LevelManager::Instance()->mapAnalyticsData.GetHasPassed();
}

std::vector<int> MapLevelFindIt::GetLockAreaNum() const
{
    std::vector<int> closed;
    for (std::size_t stage = 0; stage < UnlockStages.size() && stage + 1 < levelData.unlockArea.size(); ++stage) {
        if (!HasPassed() && TreasureFindCount() < UnlockStages[stage]) {
            closed.push_back(levelData.unlockArea[stage + 1]);
        }
    }
    return closed;
}

std::vector<int> MapLevelFindIt::GetUnLockAreaNum() const
{
    std::vector<int> open { 1, 2, 3, 4 };
    for (const int area : GetLockAreaNum()) {
        std::erase(open, area);
    }
    return open;
}

std::vector<int> MapLevelFindIt::GetItemExistAreas(const std::string& kind) const
{
    const std::vector<int> closed = GetLockAreaNum(); // the next to open first
    std::set<int> found;
    for (const auto& [area, hidden] : areas.All()) {
        for (const AreaItem& item : hidden) {
            if (item.prefabName == kind) {
                const auto cover = std::find_if(closed.rbegin(), closed.rend(),
                    [&](int above) { return UnlockAreaManager::Instance()->Hides(item.home, above); });
                found.insert(cover != closed.rend() ? *cover : area);
            }
        }
    }
    return { found.begin(), found.end() };
}

bool MapLevelFindIt::GetItemInUnlockAreaExist(const std::string& kind) const
{
    const std::vector<int> open = GetUnLockAreaNum(), all = GetItemExistAreas(kind);
    return std::ranges::find_first_of(open, all) != open.end();
}

/// Whoever is led to a thing must see it there. What the clouds next door reach over comes
/// out when these open.
std::vector<AreaItem> MapLevelFindIt::InSight() const
{
    const std::vector<AreaItem> open = areas.In(GetUnLockAreaNum());
    std::vector<AreaItem> seen;
    std::ranges::copy_if(open, std::back_inserter(seen), [](const AreaItem& item) {
        return !UnlockAreaManager::Instance()->Hides(item.Transform->GetTransform().Position().XY());
    });
    return seen.empty() ? open : seen;
}

Ref<Object> MapLevelFindIt::HintTarget() const
{
    const std::vector<AreaItem> open = InSight();
    const auto wanted = std::ranges::find(open, WantedKind(), &AreaItem::prefabName);
    return wanted != open.end() ? wanted->Transform : open.empty() ? nullptr : open.back().Transform;
}

std::vector<std::string> MapLevelFindIt::KindsInReach() const
{
    std::vector<std::string> kinds;
    for (const AreaItem& item : InSight()) {
        if (std::ranges::find(kinds, item.prefabName) == kinds.end()) {
            kinds.push_back(item.prefabName);
        }
    }
    return kinds;
}

std::vector<Ref<Object>> MapLevelFindIt::ItemsInReach() const
{
    std::vector<Ref<Object>> items;
    for (const AreaItem& item : InSight()) {
        items.push_back(item.Transform);
    }
    return items;
}

int MapLevelFindIt::GetPassLevelNeedFindCount() const
{
    return GameConfig::GetConfig<BeCommonRemoteConfig>()->GetPassCount(MapID(), EMainType(), levelData.AllCount());
}

int MapLevelFindIt::GetUnlockAreaItemCount() const
{
    const auto next = std::find_if(
        UnlockStages.begin(), UnlockStages.end(), [this](int stage) { return TreasureFindCount() < stage; });
    return next != UnlockStages.end() ? *next : GetPassLevelNeedFindCount();
}

void MapLevelFindIt::CheckStage(int findCount)
{
    const auto stage = std::find(UnlockStages.begin(), UnlockStages.end(), findCount);
    const auto place = static_cast<std::size_t>(stage - UnlockStages.begin()) + 1;
    if (stage != UnlockStages.end() && place < levelData.unlockArea.size() && !HasPassed()) {
        OnUnlockStage(levelData.unlockArea[place]);
    }
}

void MapLevelFindIt::OnUnlockStage(int area)
{
    EventMgr::Instance().Raise(OnUnlockStageEvent(area));
    const auto fly = [this, area](const engine::Action& seen) {
        const auto turn = [this, area, seen] {
            arriving = CoroutineTools::Instance()->StartRoutine(ShowArea(area, seen));
        };
        LevelManager::Instance()->AddActionInQueueTask(
            { this, turn }, LevelPopSort::AreaUnlock, QueueTaskScenesType::Normal);
    };
    const NewAreaUnlockData data { MapID(), area, GetThumbnailSprite("area" + std::to_string(area)),
        { this, &MapLevelFindIt::OpenCover }, { this, fly } };
    LevelManager::Instance()->AddPopupViewInQueueTask(LevelPopSort::AreaUnlock,
        LevelPopupView(ScreenNamed("NewAreaUnlockView"), ViewDatas::Of(data)), QueueTaskScenesType::Normal);
}

void MapLevelFindIt::OpenCover()
{
    UnlockAreaManager::Instance()->UnlockMapArea(GetUnLockAreaNum(), { SpriteW(), SpriteH() }, SecondsToArea);
}

/// The cover parts when the camera is there. Then the player looks around: nothing else comes up until they have.
engine::Task<> MapLevelFindIt::ShowArea(int area, engine::Action seen)
{
    const QueueLock popupsWait(QueueTaskScenesType::Normal);
    const Ref<LevelViewBase> view = View();
    UnlockAreaManager::Instance()->LetCameraInto(GetUnLockAreaNum(), { SpriteW(), SpriteH() }, SecondsToArea);
    GameTouchManager::Instance()->StopTouch();
    view->SetViewClickable(false);
    const Vector2 middle = UnlockAreaManager::AreaRect(area, { SpriteW(), SpriteH() }).Center();
    const float size =
        std::max(engine::Camera::Main()->Size(), std::min(ArrivalSize, GameTouchManager::Instance()->GetMaxScale()));
    const engine::Tween flight = MoveCamera(middle, size, SecondsToArea);
    co_await engine::Seconds(UntilCoverOpens);
    OpenCover();
    co_await flight;
    if (view) {
        view->SetViewClickable(true);
        GameTouchManager::Instance()->StartTouch();
    }
    co_await engine::Seconds(SecondsToLook);
    seen();
}

// Finding.

void MapLevelFindIt::FindItem(const Ref<Object>& item)
{
    if (IsPassed()) {
        return; // a map may be passed before everything is found; the rest must not count for the next play
    }
    const auto found = items.extract(item.Get());
    if (found.empty()) {
        FirebaseUtil::LogException(std::make_exception_ptr(engine::KeyNotFound("不存在这个宝藏：" + item->Name())));
        return;
    }
    areas.Remove(item);
    Record(found.mapped());

    const std::string& kind = found.mapped().prefabName;
    const int* listed = levelData.findItemAndCount.Find(kind);
    const int count = userData->FindItemAndCount()[kind], all = listed ? *listed : count;
    TellFind({ kind, { item }, all, count, count == all });
}

void MapLevelFindIt::Record(const LevelItemData& item)
{
    userData->findItemID.push_back(item.ID);
    userData->Save(false);
    if (userData->FindAllCount() == GameDefine::MainFindTreasureNumTriggerAssetCache) {
        EventMgr::Instance().Raise(EventCacheNextMap(LevelType(), MapID()));
    }
    GameLog::LogColor("找到了" + item.prefabName + " ID：" + item.ID, { 0, 1, 0, 1 });
}

void MapLevelFindIt::OnFindTold()
{
    const int findCount = TreasureFindCount();
    FinditGuides::OnFind(*this, findCount, { this, [this, findCount] { CheckStage(findCount); } });
}

bool MapLevelFindIt::IsEverythingFound() const
{
    const int found = TreasureFindCount(); // in earlier visits too
    return found
        >= GameConfig::GetConfig<BeCommonRemoteConfig>()->GetPassCount(MapID(), EMainType(), found + areas.Count());
}

int MapLevelFindIt::CountPlay()
{
    PlayCountMgr::Instance().TryAddFinditPlayCount(MapID());
    return PlayCountMgr::Instance().GetFinditPlayCount(MapID());
}

void MapLevelFindIt::BeginAnew()
{
    BeginUserData(true);
    SimpleRedData::SetIsShowMatchRed(true);
    PlayCountMgr::Instance().SetFinditPass(MapID());
    EventMgr::Instance().Raise(CompleteTaskOnPassMap());
    EventMgr::Instance().Raise(OnPassFinditModEvent());
}

// Hints.

Ref<Object> MapLevelFindIt::MoveToFirstItem(engine::Action arrived)
{
    constexpr float Seconds = 0.5f;
    const int first = levelData.unlockArea.empty() ? 1 : levelData.unlockArea.front();
    const Vector2 middle = UnlockAreaManager::AreaRect(first, { SpriteW(), SpriteH() }).Center();
    Ref<Object> nearest;
    float distance = 0;
    for (const Ref<Object>& item : ItemsInReach()) {
        const float away = (item->GetTransform().Position().XY() - middle).Length();
        if (!nearest || away < distance) {
            nearest = item;
            distance = away;
        }
    }
    if (nearest) {
        nearest->FindComponent<InteractionItem>()->SetClickedAction({});
        MoveCamera(nearest->GetTransform().Position().XY(), engine::Camera::Main()->Size(), Seconds)
            .OnComplete(std::move(arrived));
    }
    return nearest;
}

} // namespace vistoro
