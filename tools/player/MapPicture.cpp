#include "player/MapPicture.h"

#include "content/AssetBundleMgr.h"
#include "content/GameAssetMgr.h"
#include "content/NetworkTools.h"
#include "content/ResourceSubstitutionManager.h"
#include "data/AllConfigManager.h"
#include "engine/async/Routine.h"
#include "engine/json/Json.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"
#include "engine/storage/Files.h"
#include "services/FirebaseUtil.h"
#include "services/TalvoSDKService.h"

#include <algorithm>

namespace player {

using namespace engine;
using vistoro::AssetBundleMgr;
using vistoro::MapAsset;

namespace {

constexpr double Patience = 60; // seconds for each step
constexpr Vector2 PictureSize { 42, 69.68f }; // world units

void WaitUntil(App& app, const std::function<bool()>& condition, const std::string& what)
{
    if (!app.StepUntil(condition, Patience)) {
        throw InvalidOperation(what);
    }
}

/// The game's own way to a map's files, without its screens.
Ref<MapAsset> Fetch(App& app, const std::string& map)
{
    vistoro::AllConfigManager::Init();
    const Ref<MapAsset> files = vistoro::ResourceSubstitutionManager::Instance().GetMapAsset(map);
    if (!files) {
        throw InvalidOperation("no level list has the map '" + map + "'");
    }
    if (!files->IsAvailable()) {
        bool knowsHosts = false;
        vistoro::FirebaseUtil::OnFetchRemoteSuccess().Add([&] { knowsHosts = true; });
        vistoro::TalvoSDKService::Instance().InitService({});
        WaitUntil(
            app, [&] { return knowsHosts; }, "the remote configuration did not come");
        vistoro::FirebaseUtil::OnFetchRemoteSuccess().Clear();
        vistoro::NetworkTools::EnsureDownloaders();
        files->TryDownLoadAssets();
        WaitUntil(
            app, [&] { return files->IsAvailable(); }, "the map could not be downloaded");
    }
    return files;
}

AssetBundleMgr::Bundles Open(App& app, const MapAsset& files)
{
    AssetBundleMgr::Bundles bundles;
    std::string failure;
    AssetBundleMgr::LoadAssetBundleAsync(
        { { "map", files.CurrentMapAsset().UsablePath() }, { "scene", files.CurrentSceneAsset().UsablePath() },
            { "adapter", files.CurrentAdapterAsset().UsablePath() } },
        { [&](const AssetBundleMgr::Bundles& loaded) { bundles = loaded; } },
        { [&](const std::string& error) { failure = error; } });
    WaitUntil(
        app, [&] { return !bundles.empty() || !failure.empty(); }, "the map's bundles did not load");
    if (!failure.empty()) {
        throw InvalidOperation(failure);
    }
    return bundles;
}

Task<> LoadScene(Ref<Bundle> bundle, std::string name)
{
    auto loading = Scenes::Load(bundle, name, SceneMode::Additive);
    co_await loading;
}

/// All tiles unpack side by side, which is several times as fast as one after the other.
void ShowTiles(App& app, const Ref<Object>& parent, const Ref<Bundle>& bundle)
{
    const std::vector<Ref<Object>> tiles = parent->Children();
    std::vector<AssetLoad> loads;
    for (const Ref<Object>& tile : tiles) {
        loads.push_back(bundle->Load<Sprite>(tile->Name()));
    }
    const AssetGroup all(loads);
    WaitUntil(
        app, [&] { return all.IsDone(); }, "the map's tiles did not load");
    for (std::size_t i = 0; i < tiles.size(); ++i) {
        tiles[i]->GetComponent<SpriteRenderer>()->SetSprite(loads[i].Get<Sprite>());
    }
}

void PlaceHiddenThings(const Json& level, const Ref<Bundle>& adapter, const Ref<Object>& parent)
{
    const auto number = [](const Json& value) { return static_cast<float>(value.ToNumber()); };
    for (const Json& item : level["findItem"].Items()) {
        const Ref<Object> made = Instantiate(adapter->Find<Template>(item["prefabName"].ToText()), parent);
        made->GetTransform().SetLocalPosition({ number(item["pos"]["x"]), number(item["pos"]["y"]), 0 });
        made->GetTransform().SetLocalAngles({ 0, 0, number(item["rotat"]) });
        made->GetComponent<SpriteRenderer>()->SetSortingOrder(
            static_cast<std::int32_t>(item["sortingOrder"].ToInteger()));
    }
}

std::string LevelText(const MapAsset& files)
{
    const vistoro::LevelIndependentAssets& file = files.CurrentTreasurePosAsset();
    return file.IsPackageAsset() ? vistoro::GameAssetMgr::Instance()->LoadAsset<TextAsset>(file.UsablePath())->Text()
                                 : Files::ReadText(file.UsablePath());
}

} // namespace

void OpenMapPicture(App& app, const std::string& map)
{
    const Ref<MapAsset> files = Fetch(app, map);
    const AssetBundleMgr::Bundles bundles = Open(app, *files);
    const std::string sceneName = map + "_scene";
    Start(LoadScene(bundles.at("scene"), sceneName));
    WaitUntil(
        app, [&] { return Scenes::Find(sceneName) != nullptr; }, "the map's scene did not load");

    const Ref<Scene> scene = Scenes::Find(sceneName);
    ShowTiles(app, scene->Find("Map"), bundles.at("map"));
    PlaceHiddenThings(Json::Parse(LevelText(*files)), bundles.at("adapter"), scene->Find("Treasures"));

    if (!Camera::Main()) {
        const Ref<Object> eye = Object::Create("Eye");
        eye->SetTag("MainCamera");
        eye->AddComponent<Camera>();
    }
    const Vector2 screen = Screen::Size();
    MoveCamera(PictureSize / 2, std::max(PictureSize.y, PictureSize.x * screen.y / screen.x) / 2);
}

void MoveCamera(Vector2 position, float size)
{
    constexpr float Distance = -10;
    const Ref<Camera> camera = Camera::Main();
    if (!camera) {
        throw InvalidOperation("there is no level camera");
    }
    camera->GetObject().GetTransform().SetPosition({ position.x, position.y, Distance });
    camera->SetSize(size);
}

} // namespace player
