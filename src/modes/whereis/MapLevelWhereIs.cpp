#include "modes/whereis/MapLevelWhereIs.h"

#include "core/CoroutineTools.h"
#include "core/EventMgr.h"
#include "core/MusicManager.h"
#include "core/ScreenNamed.h"
#include "core/SerializeTools.h"
#include "core/ViewMgr.h"
#include "data/NativeDataManager.h"
#include "data/SROptions.h"
#include "data/WhereIsItemViewData.h"
#include "engine/anim/Tween.h"
#include "engine/app/Clock.h"
#include "engine/app/Random.h"
#include "engine/render/Camera.h"
#include "engine/render/Texture.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"
#include "level/EliminateManager.h"
#include "level/GameTouchManager.h"
#include "level/LevelEvents.h"
#include "level/LevelManager.h"
#include "level/LevelViewBase.h"
#include "level/UnlockAreaManager.h"
#include "level/UseMagnifier.h"

namespace vistoro {

using engine::Object;
using engine::Ref;
using engine::Vector3;

namespace {

constexpr const char* LibraryName = "WhereIsLibrary";
constexpr float CameraDepth = -10;
constexpr float LabelHeight = 1.2f; // of the label over a find, interface units
constexpr double UntilNextArea = 1; // seconds after a find
constexpr float FlightTime = 0.6f; // seconds from quarter to quarter
constexpr float Fringe = 1.5f; // world units of a quarter that clouds around it may cover

template <class T> const T& AnyOf(const std::vector<T>& all)
{
    return all.at(static_cast<std::size_t>(engine::Random::Whole(0, static_cast<int>(all.size()))));
}

} // namespace

MapLevelWhereIs::MapLevelWhereIs(std::shared_ptr<WhereIsAsset> files)
    : MapLevelBase({ files->Map().MapId(), EMainType::Free, &files->Map(), &files->Scene(), &files->WhereIsAdapter() }),
      whereIsAsset(std::move(files))
{
}

int MapLevelWhereIs::GetCurrentMapLevel() const
{
    return NativeDataManager::GetNativeData<WhereIsItemViewData>()->passLevelCount;
}

std::vector<Ref<Object>> MapLevelWhereIs::ItemsInReach() const
{
    const auto here = areaPt > 0 ? showPeoples.find(ThisArea()) : showPeoples.end();
    return here != showPeoples.end() ? here->second : std::vector<Ref<Object>>();
}

std::string MapLevelWhereIs::GetItemName(const std::string& name) const
{
    const ILData* names = whereIsBaseData.ILDatas.Find(findPeopleName);
    const std::string text = names ? names->GetData() : std::string();
    return text.empty() ? name : text;
}

Ref<engine::Sprite> MapLevelWhereIs::GetThumbnailSprite(const std::string&) const
{
    const Ref<engine::Bundle> library = Bundle(LibraryName);
    return library ? library->Find<engine::Sprite>(findPeopleName) : nullptr;
}

// Loading.

engine::OrderedMap<std::string, std::string> MapLevelWhereIs::OtherAbPath() const
{
    engine::OrderedMap<std::string, std::string> paths;
    paths[LibraryName] = whereIsAsset->WhereIsBase().UsablePath();
    return paths;
}

void MapLevelWhereIs::OnSceneLoaded()
{
    MapLevelBase::OnSceneLoaded();
    Analytics::LevelLoading(Place(), engine::Clock::UnscaledTime() - LevelManager::Instance()->LoadingTime());
    whereIsBaseData = SerializeTools::JsonStringToObj<WhereIsBaseData>(
        Bundle(LibraryName)->Find<engine::TextAsset>("WhereIsData")->Text());
    const Ref<engine::Bundle> adapter = CurrentAdapterAssetBundle();
    levelData =
        SerializeTools::JsonStringToObj<WhereIsLevelData>(adapter->Find<engine::TextAsset>("WhereIsLevelData")->Text());
    DestroyItemsOnAnimations();
    AddRidingPoints();
    cover = engine::Instantiate(adapter->Find<engine::Template>("Cover"));

    std::vector<int> closed;
    for (const auto& each : levelData.unlockArea) {
        if (each.area < 1 || each.area > 4) {
            throw engine::FormatFailure("a picture has no quarter " + std::to_string(each.area));
        }
        closed.push_back(each.area);
    }
    closed.erase(closed.begin());
    UnlockAreaManager::Instance()->UnlockMapInit(closed, { SpriteW(), SpriteH() }, MapID() != "ocean");
    DrawCharacter();

    areaPt = 1;
    SetBounds();
    const engine::Vector2 view = levelData.unlockArea.front().pos;
    const Ref<engine::Camera> camera = engine::Camera::Main();
    camera->SetSize(levelData.cameraSiz);
    camera->GetTransform().SetPosition(
        GameTouchManager::Instance()->JudgeWhetherCameraIsOut({ view.x, view.y, CameraDepth }, levelData.cameraSiz));
    LevelManager::Instance()->ADStart();
}

/// Points on scenery that this picture has.
void MapLevelWhereIs::AddRidingPoints()
{
    for (const auto& [name, point] : levelData.peoplePointOnWhatAnimation) {
        for (const char* group : { "Ordinary/", "BigItem/", "TreasuresOnWhatAnimation/" }) {
            if (Scene()->Find(group + name)) {
                levelData.peoplePoint.push_back(point);
                levelData.peoplePoint.back().path = group + name;
                break;
            }
        }
    }
}

void MapLevelWhereIs::DrawCharacter()
{
    std::vector<std::string> names;
    for (const auto& [name, people] : whereIsBaseData.peoples) {
        names.push_back(name);
    }
    const bool isTest = SROptions::IsOpenCheat();
    const std::string wanted = isTest ? SROptions::Current().WhereIsShowPointAnimation() : std::string();
    findPeopleName = wanted.empty() ? AnyOf(names) : wanted;
    const WhereIsBaseData::People* people = whereIsBaseData.peoples.Find(findPeopleName);
    if (people == nullptr) {
        throw engine::KeyNotFound("没有找到对应的人物：" + findPeopleName);
    }
    findPeople = *people;
    if (const int look = isTest ? SROptions::Current().IsWhereIsPointAnimation() : 0; look > 0) {
        std::vector<std::string>& looks = findPeople.treasure;
        looks = { looks.at(std::min(static_cast<std::size_t>(look), looks.size()) - 1) };
    }
    for (const auto& each : levelData.unlockArea) {
        const MyRect area = UnlockAreaManager::AreaRect(each.area, { SpriteW(), SpriteH() });
        const std::vector<Point> clear =
            PointsIn(MyRect(area.Center(), area.Width() - 2 * Fringe, area.High() - 2 * Fringe));
        std::vector<Point> points = clear.empty() ? PointsIn(area) : clear;
        if (!isTest || !SROptions::Current().IsWhereIsAllPoint()) {
            points = { AnyOf(points) };
        }
        const std::string look = AnyOf(findPeople.treasure);
        for (const Point& point : points) {
            HideIn(each.area, point, look);
        }
    }
}

std::vector<MapLevelWhereIs::Point> MapLevelWhereIs::PointsIn(const MyRect& area) const
{
    std::vector<Point> points;
    std::ranges::copy_if(levelData.peoplePoint, std::back_inserter(points),
        [&](const Point& point) { return area.Contains(point.position); });
    return points;
}

void MapLevelWhereIs::HideIn(int area, const Point& point, const std::string& look)
{
    const Ref<Object> parent = point.path.empty() ? nullptr : Scene()->Find(point.path);
    const Ref<Object> item = engine::Instantiate(Bundle(LibraryName)->Find<engine::Template>(look), parent);
    item->SetName(look);
    item->GetTransform().SetPosition({ point.position.x, point.position.y, 0 });
    item->GetTransform().SetAngles({ 0, 0, point.rotate });
    SetOrder(item, point.layer);
    EliminateManager::Instance()->AddLevelItemSprite(item, true);
    showPeoples[area].push_back(item);
}

void MapLevelWhereIs::SetBounds() const
{
    const MyRect area = UnlockAreaManager::AreaRect(ThisArea(), { SpriteW(), SpriteH() });
    GameTouchManager::Instance()->SetArea(area.LeftBottom(), area.TopRight());
}

void MapLevelWhereIs::OnUIOpenComplete()
{
    MapLevelBase::OnUIOpenComplete();
    Speak({});
}

// Playing.

void MapLevelWhereIs::FindItem(const Ref<Object>& item)
{
    MapLevelBase::FindItem(item);
    std::vector<Ref<Object>>& here = showPeoples[ThisArea()];
    if (std::erase(here, item) == 0) {
        return;
    }
    ++foundCount;
    EliminateManager::Instance()->ReMoveItem(item);
    MusicManager::Instance()->PlayEffectMusic(ESoundType::TreasureClick);
    const Vector3 worldPlace = item->GetTransform().Position(), place = InterfacePlace(worldPlace);
    Analytics::TreasureFind(Place(), findPeople.peopleName, worldPlace.XY());
    if (const Ref<LevelViewBase> view = View()) {
        view->RefreshItems(findPeopleName, place.XY(), {}, true);
        view->ShowLabel({ GetThumbnailSprite(findPeopleName), { place.x, place.y + LabelHeight, place.z }, AreaCount(),
            foundCount, findPeopleName, false });
        view->SetCompletemapText();
    }
    engine::Destroy(item);
    if (here.empty()) {
        passing = CoroutineTools::Instance()->StartRoutine(PassArea());
    }
}

engine::Task<> MapLevelWhereIs::PassArea()
{
    co_await engine::Seconds(UntilNextArea);
    const engine::Until isPictureOnTop([this] { return ViewMgr::GetTopView().Get() == View().Get(); });
    co_await isPictureOnTop; // the player may be in the pause
    if (areaPt == AreaCount()) {
        EventMgr::Instance().Raise(WhereIsPassEvent());
        co_return;
    }
    ++areaPt;
    GameTouchManager::Instance()->StopTouch();
    View()->SetViewClickable(false);
    Speak({ this, &MapLevelWhereIs::FlyToArea });
}

void MapLevelWhereIs::Speak(engine::Action closed) const
{
    const Ref<engine::Bundle> library = Bundle(LibraryName);
    const WhereIsDescription speech { library->Find<engine::Sprite>(findPeopleName), areaPt, findPeople.isRight };
    ViewMgr::Instance()->ShowView(
        ScreenNamed("WhereIsDescriptionView"), { .data = ViewDatas::Of(speech), .closed = std::move(closed) });
}

void MapLevelWhereIs::FlyToArea()
{
    std::vector<int> open;
    for (int i = 0; i < areaPt; ++i) {
        open.push_back(levelData.unlockArea[static_cast<std::size_t>(i)].area);
    }
    UnlockAreaManager::Instance()->UnlockMapArea(open, { SpriteW(), SpriteH() });
    SetBounds();
    const engine::Vector2 goal = levelData.unlockArea[static_cast<std::size_t>(areaPt - 1)].pos;
    const Ref<engine::Camera> camera = engine::Camera::Main();
    engine::ZoomTo(camera, levelData.cameraSiz, FlightTime);
    engine::MoveWorld(camera->GetTransform(),
        GameTouchManager::Instance()->JudgeWhetherCameraIsOut({ goal.x, goal.y, CameraDepth }, levelData.cameraSiz),
        FlightTime)
        .OnComplete({ this, [this] {
                         if (const Ref<LevelViewBase> view = View()) {
                             GameTouchManager::Instance()->StartTouch();
                             view->SetViewClickable(true);
                             view->RefreshDataAtNext();
                         }
                     } });
}

Ref<Object> MapLevelWhereIs::HintTarget() const
{
    const auto items = ItemsInReach();
    return items.empty() ? nullptr : items.front();
}

void MapLevelWhereIs::OnUnLoadLevelBefore()
{
    MapLevelBase::OnUnLoadLevelBefore();
    passing.Stop();
    LevelManager::Instance()->UseMagnifier()->ResetPos();
    LevelManager::Instance()->ADClose();
    UnlockAreaManager::Instance()->ClearUnlockArea();
    engine::Destroy(cover);
    for (const auto& [area, items] : std::exchange(showPeoples, {})) {
        for (const Ref<Object>& item : items) {
            engine::Destroy(item);
        }
    }
}

} // namespace vistoro
