#include "level/MapLevelBase.h"

#include "content/AssetBundleMgr.h"
#include "content/GameAssetMgr.h"
#include "core/CoreEvents.h"
#include "core/CoroutineTools.h"
#include "core/CrashReports.h"
#include "core/EventMgr.h"
#include "core/GameLog.h"
#include "core/MusicManager.h"
#include "core/ScreenNamed.h"
#include "core/SerializeTools.h"
#include "core/TipView.h"
#include "core/ViewMgr.h"
#include "data/AllConfigManager.h"
#include "data/PlayerDataMgr.h"
#include "engine/anim/Tween.h"
#include "engine/app/Clock.h"
#include "engine/audio/AudioSource.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/Texture.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"
#include "engine/storage/Files.h"
#include "engine/types/EnumNames.h"
#include "level/EliminateManager.h"
#include "level/GameTouchManager.h"
#include "level/InteractionItem.h"
#include "level/LevelEvents.h"
#include "level/LevelManager.h"
#include "level/LevelViewBase.h"
#include "level/LoadingView.h"
#include "level/MagnifierSearch.h"
#include "level/QueueTaskManager.h"
#include "level/UnlockAreaManager.h"
#include "level/UseMagnifier.h"
#include "services/Analytics.h"
#include "services/FirebaseUtil.h"

#include <algorithm>

namespace vistoro {

using engine::Object;
using engine::Ref;

namespace {

constexpr const char* GameScene = "Game"; // stays when levels come and go
constexpr float SecondsUntilHome = 1; // after a failed load
constexpr float MinScale = 3, FurthestCamera = 100; // half the visible height: the closest zoom, the widest start
constexpr float CameraDepth = -10;
constexpr float LabelHeight = 1.2f; // of the label over a find, interface units

} // namespace

MapLevelBase::MapLevelBase(LevelFiles files) : files(std::move(files)) { }

MapLevelBase::~MapLevelBase() = default;

int MapLevelBase::GetCurrentMapLevel() const
{
    if (EMainType() == EMainType::Free) {
        return PlayerDataMgr::Instance().GetMainLevel();
    }
    return PlayerDataMgr::Instance().playerData->GetVipLevel() + 1;
}

LevelPlace MapLevelBase::Place() const
{
    return { GameType(), EMainType(), LevelID(), GetCurrentMapLevel(), ListIndex() };
}

bool MapLevelBase::HasWaves() const
{
    const auto maps = AllConfigManager::NormalAndPremiumConfige();
    const LevelData* map = maps ? maps->GetLevelData(MapID()) : nullptr;
    return map != nullptr && map->has_waves;
}

Ref<LevelViewBase> MapLevelBase::View() const
{
    return shell ? shell->LevelViewBase() : nullptr;
}

Ref<engine::Bundle> MapLevelBase::Bundle(const std::string& name) const
{
    const auto found = thisLevelAssetBundles.find(name);
    return found != thisLevelAssetBundles.end() ? found->second : nullptr;
}

Ref<Object> MapLevelBase::SceneObject(const std::string& name) const
{
    if (const Ref<Object> found = scene->Find(name)) {
        return found;
    }
    throw engine::KeyNotFound("the scene of '" + MapID() + "' has no '" + name + "'");
}

Ref<engine::Sprite> MapLevelBase::GetThumbnailSprite(const std::string& name) const
{
    const Ref<engine::Bundle> adapter = CurrentAdapterAssetBundle();
    Ref<engine::Sprite> picture =
        adapter ? adapter->Find<engine::Sprite>(std::string(ThumbnailAtlas()) + "/" + name) : nullptr;
    if (!picture) { // the thing can be found all the same: only its place in the bar stays empty
        GameLog::LogError("获取宝藏缩略图失败" + name);
        picture = engine::Sprite::Create(engine::Texture::CreateClear(1, 1, name));
    }
    return picture;
}

bool MapLevelBase::MagnifierFindItem()
{
    return ShowWithMagnifier(*this, HintTarget());
}

// Loading.

void MapLevelBase::LoadLevel(engine::Action completeAction, engine::Action failAction)
{
    loadedCompleteAction = std::move(completeAction);
    loadedFailAction = std::move(failAction);
    loading = CoroutineTools::Instance()->StartRoutine(Load(shared_from_this()));
}

engine::Task<> MapLevelBase::Load(std::shared_ptr<MapLevelBase>)
{
    std::exception_ptr failure;
    try {
        co_await LoadSteps();
    } catch (...) {
        failure = std::current_exception();
    }
    if (failure) {
        LoadFail(failure);
    }
}

engine::Task<> MapLevelBase::LoadSteps()
{
    step = { ErrorType::Other, "加载过的不应该在加载" };
    if (std::exchange(isLoaded, true)) {
        throw engine::InvalidOperation(step.message);
    }
    step = { ErrorType::Other, "LoadLevelBefore fail" };
    co_await LoadLevelBefore();
    step = { ErrorType::FileIsNotExists, "file exists is false" };
    CheckFiles();
    co_await UnLoadScenes();
    AssetBundleMgr::UnloadAllAssetBundles();
    step = { ErrorType::AssetBundleLoadFail, "Asset Bundle Load Fail" };
    co_await LoadBundles();
    step = { ErrorType::AssetBundleLoadAssetNull, "LoadScene fail" };
    co_await LoadScene();
    step = { ErrorType::PipelineError, "LoadSceneData fail" };
    LoadSceneData();
    step = { ErrorType::Other, "EstOrdinaryBefore fail" };
    EstOrdinaryBefore();
    step = { ErrorType::PipelineError, "LoadMap or EstOrdinary fail" };
    EstOrdinary();
    co_await LoadMap();
    LoadMusic();
    step = { ErrorType::Other, "GameTouchManager StartTouch exception" };
    GameTouchManager::Instance()->StartTouch({ 0, 0 }, fullSize);
    GameTouchManager::Instance()->OnClickCollider.Add({ this, &MapLevelBase::OnClickCollider });
    step = { ErrorType::Other, "OnSceneLoaded fail" };
    Analytics::LevelLoading(
        Place(), engine::Clock::UnscaledTime() - LevelManager::Instance()->LoadingTime(), NumberInRun());
    OnSceneLoaded();
    if (HasAds()) {
        LevelManager::Instance()->ADStart();
    }
    step = { ErrorType::Other, "LoadComplete fail " };
    LoadComplete();
}

void MapLevelBase::CheckFiles() const
{
    std::string missing;
    for (const LevelFiles::File& file : { files.map, files.scene, files.adapter }) {
        if (!file->IsAvailable()) {
            missing += "\n" + file->UsablePath() + " Exists :False";
        }
    }
    for (const auto& [name, path] : OtherAbPath()) {
        if (!engine::Files::Exists(path)) {
            missing += "\n" + name + " Exists :False";
        }
    }
    if (!missing.empty()) {
        throw engine::FileNotFound(missing);
    }
}

engine::Task<> MapLevelBase::UnLoadScenes()
{
    for (const Ref<engine::Scene>& loaded : engine::Scenes::Loaded()) {
        if (loaded && loaded->Name() != GameScene) {
            co_await engine::Scenes::Unload(loaded);
        }
    }
}

engine::Task<> MapLevelBase::LoadBundles()
{
    struct Answer {
        bool hasCome = false;
        AssetBundleMgr::Bundles bundles;
        std::string error;
    };
    const auto answer = std::make_shared<Answer>();
    engine::OrderedMap<std::string, std::string> paths { { "MapAssetBundlePath", files.map->UsablePath() },
        { "SceneAssetBundlePath", files.scene->UsablePath() },
        { "AdapterAssetBundlePath", files.adapter->UsablePath() } };
    for (const auto& [name, path] : OtherAbPath()) {
        paths[name] = path;
    }
    AssetBundleMgr::LoadAssetBundleAsync(
        std::move(paths),
        [answer](const AssetBundleMgr::Bundles& bundles) {
            answer->hasCome = true;
            answer->bundles = bundles;
        },
        [answer](const std::string& error) {
            answer->hasCome = true;
            answer->error = error;
        });
    const engine::Until answered([answer] { return answer->hasCome; });
    co_await answered;
    if (!answer->error.empty()) {
        throw engine::FileFailure(answer->error);
    }
    thisLevelAssetBundles = answer->bundles;
}

engine::Task<> MapLevelBase::LoadScene()
{
    auto opening =
        engine::Scenes::Load(Bundle("SceneAssetBundlePath"), MapID() + "_scene", engine::SceneMode::Additive);
    scene = co_await opening;
    if (!scene) {
        files.scene->TryDelFile();
        throw engine::KeyNotFound("the bundle has no scene '" + MapID() + "_scene'");
    }
}

void MapLevelBase::LoadSceneData()
{
    const std::string name = MapID() + "_MapData";
    Ref<engine::TextAsset> text = CurrentMapAssetBundle()->Find<engine::TextAsset>(name);
    if (!text) {
        text = CurrentAdapterAssetBundle()->Find<engine::TextAsset>(name);
    }
    if (!text) {
        files.map->TryDelFile(); // so that it comes anew
        throw engine::KeyNotFound("not find MapID_MapData");
    }
    mapLevelData = SerializeTools::JsonStringToObj<::vistoro::MapLevelData>(text->Text());
}

void MapLevelBase::EstOrdinary()
{
    EliminateManager& culling = *EliminateManager::Instance();
    culling.ReInitEliminate(mapLevelData.needSyncAnimation);
    const std::vector<std::string> others = mapLevelData.NotNeedCommonAnimation();
    for (const Ref<Object>& child : SceneObject("Ordinary")->Children()) {
        const bool isCommon = std::find(others.begin(), others.end(), child->Name()) == others.end();
        culling.AddLevelItemSprite(child, isCommon);
        if (!isCommon) {
            culling.TryAddAnimationBatchItem(child, child->Name());
        }
    }
}

/// All tiles unpack side by side, which is several times as fast as one after the other.
engine::Task<> MapLevelBase::LoadMap()
{
    const std::vector<Ref<Object>> tiles = SceneObject("Map")->Children();
    std::vector<engine::AssetLoad> loads;
    for (const Ref<Object>& tile : tiles) {
        loads.push_back(CurrentMapAssetBundle()->Load<engine::Sprite>(tile->Name()));
    }
    // What is placed on it is drawn from these.
    const engine::AssetGroup all(loads), atlases = CurrentAdapterAssetBundle()->LoadAll(engine::AssetType::Atlas),
                                         pictures = CurrentAdapterAssetBundle()->LoadAll(engine::AssetType::Texture);
    std::vector<engine::AssetLoad> clouds { GameTouchManager::Instance()->LoadBottomCloud() };
    if (HasCovers()) {
        clouds.push_back(UnlockAreaManager::Instance()->LoadCovers(HasWaves()));
    }
    const engine::AssetGroup around(clouds);
    co_await all;
    co_await atlases;
    co_await pictures;
    co_await around;

    for (std::size_t i = 0; i < tiles.size(); ++i) {
        const Ref<engine::Sprite> sprite = loads[i].Get<engine::Sprite>();
        if (!sprite) {
            files.map->TryDelFile();
            throw engine::KeyNotFound("将 object 转换为 sprite 失败: " + tiles[i]->Name());
        }
        spriteSize = sprite->Size();
        const Ref<engine::SpriteRenderer> renderer = tiles[i]->GetComponent<engine::SpriteRenderer>();
        renderer->SetSprite(sprite);
        EliminateManager::Instance()->AddMap(renderer);
    }
    fullSize = { spriteSize.x * static_cast<float>(mapLevelData.mapPosW),
        spriteSize.y * static_cast<float>(mapLevelData.mapPosH) };
    EliminateManager::Instance()->StartEliminate(fullSize, engine::Camera::Main());
}

void MapLevelBase::LoadMusic()
{
    EventMgr::Instance().AddListener<SetBgMuteEvent>({ this, &MapLevelBase::OnSetBgMute });
    listAudioSource.clear();
    for (const Ref<Object>& child : SceneObject("BigItem")->Children()) {
        if (const Ref<engine::AudioSource> source = child->GetComponent<engine::AudioSource>()) {
            source->SetEnabled(true);
            listAudioSource.push_back(source);
        }
    }
    OnSetBgMute(SetBgMuteEvent(MusicManager::Instance()->isMusicMute));
}

void MapLevelBase::OnSetBgMute(const SetBgMuteEvent& event)
{
    for (const Ref<engine::AudioSource>& source : listAudioSource) {
        if (source) {
            event.isMute ? source->Stop() : source->Play();
        }
    }
}

void MapLevelBase::InitCamera(engine::Vector2 position, float size)
{
    EventMgr::Instance().Raise(ResetSuccessLabelEvent()); // it names what the camera leaves
    const Ref<engine::Camera> camera = engine::Camera::Main();
    size = std::clamp(size, MinScale, FurthestCamera); // whatever the level's file says
    camera->SetSize(size);
    GameTouchManager& touch = *GameTouchManager::Instance();
    touch.minScale = MinScale;
    camera->GetTransform().SetPosition(touch.JudgeWhetherCameraIsOut({ position.x, position.y, CameraDepth }, size));
}

engine::Tween MapLevelBase::MoveCamera(engine::Vector2 position, float size, float seconds)
{
    EventMgr::Instance().Raise(ResetSuccessLabelEvent());
    const Ref<engine::Camera> camera = engine::Camera::Main();
    engine::KillTweens(camera);
    engine::KillTweens(camera->GetTransform());
    engine::ZoomTo(camera, size, seconds);
    return engine::MoveWorld(camera->GetTransform(),
        GameTouchManager::Instance()->JudgeWhetherCameraIsOut({ position.x, position.y, CameraDepth }, size), seconds);
}

std::string MapLevelBase::AdapterText(const std::string& name) const
{
    if (const auto text = CurrentAdapterAssetBundle()->Find<engine::TextAsset>(name)) {
        return text->Text();
    }
    files.adapter->TryDelFile(); // so that it comes anew
    throw engine::KeyNotFound(MapID() + " get textAsset is null");
}

Ref<Object> MapLevelBase::AddLayer(Ref<Object> layer)
{
    return layers.emplace_back(std::move(layer));
}

Ref<Object> MapLevelBase::PlaceItem(const std::string& prefabName, const Ref<Object>& parent, engine::Vector2 position,
    int sortingOrder, const engine::Vector3* scale) const
{
    const auto source = CurrentAdapterAssetBundle()->Find<engine::Template>(prefabName);
    if (!source) {
        files.adapter->TryDelFile(); // so that it comes anew
        throw engine::KeyNotFound(prefabName + "Contains:False");
    }
    const Ref<Object> item = engine::Instantiate(source, parent);
    item->GetTransform().SetLocalPosition({ position.x, position.y, 0 });
    if (scale) {
        item->GetTransform().SetLocalScale(*scale);
    }
    SetOrder(item, sortingOrder);
    EliminateManager::Instance()->AddLevelItemSprite(item, true);
    return item;
}

void MapLevelBase::LoadComplete()
{
    std::exchange(loadedCompleteAction, {})();
    // The home screen's pictures make room; it loads them again when it comes back.
    GameAssetMgr::Instance()->UnloadAllTexture2D();
    GameAssetMgr::Instance()->UnloadAllABAssets();
    ReportStart();
}

int MapLevelBase::ListIndex() const
{
    const auto list =
        EMainType() == EMainType::Advanced ? AllConfigManager::PremiumConfige() : AllConfigManager::NormalConfige();
    return list ? std::max(list->GetLevelIndex(MapID()), 0) : 0;
}

void MapLevelBase::ReportStart()
{
    const Analytics::StartType type = GetStartType(); // first, since `CountPlay` changes what it goes by
    if (const int playCount = CountPlay(); playCount > 0) {
        Analytics::LevelStart(Place(), IsContinue(), type, playCount);
    }
}

// Playing.

void MapLevelBase::OnClickCollider(const Ref<engine::Collider>& collider)
{
    GameLog::LogColor("=== 点到了碰撞盒: " + collider->GetObject().Name() + " ===", { 0.5f, 0.5f, 0.5f, 1 });
    if (const Ref<InteractionItem> item = collider->GetComponent<InteractionItem>()) {
        item->ShowEffect();
    }
}

void MapLevelBase::PassNow()
{
    for (const Ref<Object>& item : ItemsInReach()) {
        FindItem(item);
    }
}

void MapLevelBase::AddTestCircles() const
{
    constexpr float TestCircleSize = 0.35f; // whatever the thing's own scale is
    for (const Ref<Object>& item : ItemsInReach()) {
        const Ref<Object> circle = engine::Instantiate(LevelManager::Instance()->TestCircle(), item);
        circle->GetTransform().SetPosition(UseMagnifier::GetCenterPoint(*item));
        const engine::Vector3 scale = item->GetTransform().WorldScale();
        circle->GetTransform().SetLocalScale({ TestCircleSize / scale.x, TestCircleSize / scale.y, 1 });
    }
}

void MapLevelBase::TakeAway(const Find& find) const
{
    for (const Ref<Object>& thing : find.things) {
        const Ref<InteractionItem> tappable = thing->FindComponent<InteractionItem>();
        if (!tappable || tappable->InteractionEffect() != InteractionEffect::Animation) { // those move with the scenery
            EliminateManager::Instance()->ReMoveItem(thing);
        }
        engine::Destroy(thing); // at the end of the frame
    }
    MusicManager::Instance()->PlayEffectMusic(FindSound());
    Analytics::TreasureFind(Place(), ReportedName(find.kind), find.things.front()->GetTransform().Position().XY());
}

/// One step that fails takes nothing from the others. Whatever went wrong, the level must end.
void MapLevelBase::ShowFind(const Find& find, const engine::Action& seen) const
{
    const Ref<LevelViewBase> view = View();
    const auto placeOf = [](const Ref<Object>& thing) { return InterfacePlace(thing->GetTransform().Position()); };
    const bool isOnItsWay = view && CrashReports::Guard([&] {
        for (const Ref<Object>& thing : find.things) {
            const bool isLast = &thing == &find.things.back(); // by address: references to what is gone are all equal
            view->RefreshItems(find.kind, placeOf(thing).XY(), isLast ? seen : engine::Action(), isLast);
        }
    });
    if (!isOnItsWay) {
        seen();
    }
    if (view) {
        CrashReports::Guard([&] {
            const engine::Vector3 place = placeOf(find.things.back());
            view->ShowLabel({ GetThumbnailSprite(find.kind), { place.x, place.y + LabelHeight, place.z }, find.allCount,
                find.findCount, find.kind, find.isKindItemOver });
            view->SetCompletemapText();
        });
    }
}

// Failing.

void MapLevelBase::OnViewMissing()
{
    step = { ErrorType::Other, "LoadView fail" };
    LoadFail(std::make_exception_ptr(engine::InvalidOperation("the level's screen could not be loaded")));
}

void MapLevelBase::LoadFail(const std::exception_ptr& failure)
{
    FirebaseUtil::LogMessage(engine::EnumName(step.type) + ":" + step.message);
    FirebaseUtil::SetCustomData("MapLevelBaseLoadError",
        "\nLevelType:" + engine::EnumName(LevelType()) + "\nmapID:" + MapID()
            + "\nother:" + engine::DescribeFailure(failure));
    FirebaseUtil::LogException(failure, step.message);

    const auto self = shared_from_this();
    LevelManager::Instance()->LoadFailUnLoadCurrentLevelAndUi([self] { std::exchange(self->loadedFailAction, {})(); });
    CoroutineTools::Instance()->StartRoutine(DelayClose(self));
}

engine::Task<> MapLevelBase::DelayClose(std::shared_ptr<MapLevelBase>)
{
    co_await engine::Seconds(SecondsUntilHome);
    if (const auto curtain = ViewMgr::Instance()->GetView<LoadingView>()) {
        curtain->CloseLoading();
    }
    ViewMgr::Instance()->ShowView(ScreenNamed("BackgroundView"));
    TipUtil::ShowTip("Load Level Failed!!");
}

// Unloading. A step that fails is reported, and the next one goes on.

void MapLevelBase::UnLoadLevel(engine::Action completeAction)
{
    loading.Stop();
    EventMgr::Instance().RemoveListener<SetBgMuteEvent>({ this, &MapLevelBase::OnSetBgMute });
    GameTouchManager::Instance()->OnClickCollider.Remove({ this, &MapLevelBase::OnClickCollider });
    LevelManager::Instance()->ClosePropertyHintTime();
    unloadCompleteAction = std::move(completeAction);
    CrashReports::Guard([this] { OnUnLoadLevelBefore(); });
    CoroutineTools::Instance()->StartRoutine(UnLoad(shared_from_this()));
}

engine::Task<> MapLevelBase::UnLoad(std::shared_ptr<MapLevelBase>)
{
    GameTouchManager::Instance()->StopTouch();
    EliminateManager::Instance()->StopEliminate();
    co_await UnLoadScenes();
    AssetBundleMgr::UnloadAllAssetBundles();
    thisLevelAssetBundles.clear();
    for (const Ref<Object>& layer : std::exchange(layers, {})) {
        engine::Destroy(layer);
    }
    CrashReports::Guard([this] { OnUnLoadLeveled(); });
    std::exchange(unloadCompleteAction, {})();
}

void MapLevelBase::OnUnLoadLevelBefore()
{
    QueueTaskManager::Instance().ClearQueueTaskList(QueueTaskScenesType::Normal);
    LevelManager::Instance()->ADClose();
    LevelManager::Instance()->UseMagnifier()->ResetPos();
}

void MapLevelBase::OnUnLoadLeveled()
{
    EventMgr::Instance().Raise(UnLoadLeveledEvent());
}

engine::Vector3 MapLevelBase::InterfacePlace(const engine::Vector3& worldPlace)
{
    return ViewMgr::ViewCamera()->ScreenToWorld(engine::Camera::Main()->WorldToScreen(worldPlace));
}

void MapLevelBase::DestroyItemsOnAnimations() const
{
    for (const auto& item : SceneObject("TreasuresOnWhatAnimation")->FindComponents<InteractionItem>(true)) {
        engine::Destroy(engine::Ref<engine::Object>(&item->GetObject()));
    }
}

void MapLevelBase::KeepItemsOnAnimationsAsSights() const
{
    for (const auto& collider : SceneObject("TreasuresOnWhatAnimation")->FindComponents<engine::Collider>(true)) {
        collider->SetEnabled(false);
    }
}

void MapLevelBase::SetOrder(const Ref<Object>& object, int start)
{
    const auto renderers = object->FindComponents<engine::SpriteRenderer>(true);
    int lowest = 0; // placed content is made for this: an order of 0 begins the search anew
    for (const auto& renderer : renderers) {
        const int order = renderer->SortingOrder();
        lowest = lowest == 0 ? order : std::min(lowest, order);
    }
    for (const auto& renderer : renderers) {
        renderer->SetSortingOrder(start + renderer->SortingOrder() - lowest);
    }
}

} // namespace vistoro
