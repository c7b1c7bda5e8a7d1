#include "modes/whereis/MapLevelWhereIs.h"

#include "core/CoroutineTools.h"
#include "core/EventMgr.h"
#include "core/ScreenNamed.h"
#include "core/SerializeTools.h"
#include "core/ViewMgr.h"
#include "data/NativeDataManager.h"
#include "data/PlayCountMgr.h"
#include "data/SROptions.h"
#include "data/WhereIsItemViewData.h"
#include "engine/anim/Tween.h"
#include "engine/app/Random.h"
#include "engine/render/Camera.h"
#include "engine/render/Texture.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"
#include "level/EliminateManager.h"
#include "level/GameTouchManager.h"
#include "level/LevelEvents.h"
#include "level/LevelViewBase.h"
#include "level/UnlockAreaManager.h"

namespace vistoro {

using engine::Object;
using engine::Ref;
using engine::Vector3;

namespace {

constexpr const char* LibraryName = "WhereIsLibrary";
constexpr double UntilNextArea = 1; // seconds after a find
constexpr float FlightTime = 0.6f; // seconds from quarter to quarter
constexpr float Fringe = 1.5f; // world units of a quarter that clouds around it may cover

Ref<engine::Sprite> OwnCopy(const engine::Sprite& picture)
{
    return engine::Sprite::Create(engine::Texture::Create(picture.GetTexture()->Read()));
}

template <class T> const T& AnyOf(const std::vector<T>& all)
{
    return all.at(static_cast<std::size_t>(engine::Random::Whole(0, static_cast<int>(all.size()))));
}

} // namespace

MapLevelWhereIs::MapLevelWhereIs(std::shared_ptr<WhereIsAsset> files)
    : OneGoMapLevel(
        { files->Map().MapId(), EMainType::Free, &files->Map(), &files->Scene(), &files->WhereIsAdapter() }),
      whereIsAsset(std::move(files))
{
}

int MapLevelWhereIs::GetCurrentMapLevel() const
{
    return NativeDataManager::GetNativeData<WhereIsItemViewData>()->passLevelCount;
}

std::string MapLevelWhereIs::GetItemName(const std::string&) const
{
    return ILData::NameOf(whereIsBaseData.ILDatas, findPeopleName);
}

Ref<engine::Sprite> MapLevelWhereIs::GetThumbnailSprite(const std::string&) const
{
    const Ref<engine::Bundle> library = Bundle(LibraryName);
    return library ? library->Find<engine::Sprite>(findPeopleName) : nullptr;
}

std::vector<Ref<engine::Sprite>> MapLevelWhereIs::Waving() const
{
    std::vector<Ref<engine::Sprite>> pictures;
    const Ref<engine::Bundle> library = Bundle(LibraryName);
    for (const char* each : { "-waves-1", "-waves-2" }) {
        if (const auto picture = library->Find<engine::Sprite>(findPeopleName + each)) {
            pictures.push_back(OwnCopy(*picture));
        }
    }
    if (pictures.empty()) { // an older library
        pictures.push_back(OwnCopy(*GetThumbnailSprite({})));
    }
    return pictures;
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
    OneGoMapLevel::OnSceneLoaded();
    whereIsBaseData = SerializeTools::JsonStringToObj<WhereIsBaseData>(
        Bundle(LibraryName)->Find<engine::TextAsset>("WhereIsData")->Text());
    levelData = SerializeTools::JsonStringToObj<WhereIsLevelData>(AdapterText("WhereIsLevelData"));
    DestroyItemsOnAnimations();
    AddRidingPoints();
    AddLayer(engine::Instantiate(CurrentAdapterAssetBundle()->Find<engine::Template>("Cover"))); // look-alikes

    if (levelData.unlockArea.empty()) {
        throw engine::FormatFailure("'" + MapID() + "' has no quarter for its character");
    }
    std::vector<int> closed;
    for (const auto& each : levelData.unlockArea) {
        if (each.area < 1 || each.area > 4) {
            throw engine::FormatFailure("a picture has no quarter " + std::to_string(each.area));
        }
        closed.push_back(each.area);
    }
    closed.erase(closed.begin());
    UnlockAreaManager::Instance()->UnlockMapInit(closed, { SpriteW(), SpriteH() }, HasWaves());
    DrawCharacter();

    EnterNextArea();
    SetBounds();
    InitCamera(levelData.unlockArea.front().pos, levelData.cameraSiz);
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
    portrait = Bundle(LibraryName)->Load<engine::Sprite>(findPeopleName);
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
    const Ref<Object> item = AddLayer(engine::Instantiate(Bundle(LibraryName)->Find<engine::Template>(look), parent));
    item->SetName(look);
    item->GetTransform().SetPosition({ point.position.x, point.position.y, 0 });
    item->GetTransform().SetAngles({ 0, 0, point.rotate });
    SetOrder(item, point.layer);
    EliminateManager::Instance()->AddLevelItemSprite(item, true);
    showPeoples[area].push_back(item);
}

void MapLevelWhereIs::EnterNextArea()
{
    ++areaPt;
    for (const Ref<Object>& item : showPeoples[ThisArea()]) {
        Hide(item);
    }
}

void MapLevelWhereIs::SetBounds(float flight) const
{
    const MyRect area = UnlockAreaManager::AreaRect(ThisArea(), { SpriteW(), SpriteH() });
    GameTouchManager::Instance()->SetArea(area.LeftBottom(), area.TopRight(), flight);
}

void MapLevelWhereIs::OnUIOpenComplete()
{
    OneGoMapLevel::OnUIOpenComplete();
    NativeDataManager::GetNativeData<WhereIsItemViewData>()->RefreshCountDown(); // a season ends between levels
    Speak({});
}

int MapLevelWhereIs::CountPlay()
{
    PlayCountMgr::Instance().AddWhereisPlayCount();
    return PlayCountMgr::Instance().GetWhereisPlayCount();
}

// Playing.

void MapLevelWhereIs::FindItem(const Ref<Object>& item)
{
    if (!Take(item)) {
        return;
    }
    if (IsPassed()) {
        NativeDataManager::GetNativeData<WhereIsItemViewData>()->NotePass();
        Rest();
    }
    TellFind({ findPeopleName, { item }, AreaCount(), TreasureFindCount() });
    if (ResidueTreasureCount() == 0) {
        passing = CoroutineTools::Instance()->StartRoutine(PassArea());
    }
}

void MapLevelWhereIs::PassNow()
{
    passing.Stop();
    NativeDataManager::GetNativeData<WhereIsItemViewData>()->NotePass();
    EventMgr::Instance().Raise(WhereIsPassEvent());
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
    EnterNextArea();
    Rest();
    Speak({ this, &MapLevelWhereIs::FlyToArea });
}

void MapLevelWhereIs::Rest() const
{
    GameTouchManager::Instance()->StopTouch();
    View()->SetViewClickable(false);
}

void MapLevelWhereIs::Speak(engine::Action closed) const
{
    const Ref<engine::Bundle> library = Bundle(LibraryName);
    const WhereIsDescription speech { library->Find<engine::Sprite>(findPeopleName), GetItemName(findPeopleName),
        areaPt, findPeople.isRight };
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
    SetBounds(FlightTime);
    const engine::Vector2 goal = levelData.unlockArea[static_cast<std::size_t>(areaPt - 1)].pos;
    MoveCamera(goal, levelData.cameraSiz, FlightTime).OnComplete({ this, [this] {
                                                                      if (const Ref<LevelViewBase> view = View()) {
                                                                          GameTouchManager::Instance()->StartTouch();
                                                                          view->SetViewClickable(true);
                                                                          view->RefreshDataAtNext();
                                                                      }
                                                                  } });
}

void MapLevelWhereIs::OnUnLoadLevelBefore()
{
    OneGoMapLevel::OnUnLoadLevelBefore();
    passing.Stop();
    UnlockAreaManager::Instance()->ClearUnlockArea();
}

} // namespace vistoro
