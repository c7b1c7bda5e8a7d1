#include "modes/coin/MapLevelCoin.h"

#include "core/GameLog.h"
#include "core/MusicManager.h"
#include "core/SerializeTools.h"
#include "data/CoinRemoteConfig.h"
#include "data/GameConfig.h"
#include "data/PlayerDataMgr.h"
#include "data/SROptions.h"
#include "engine/app/Clock.h"
#include "engine/app/Random.h"
#include "engine/render/Camera.h"
#include "engine/render/Texture.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"
#include "level/EliminateManager.h"
#include "level/InteractionItem.h"
#include "level/LevelManager.h"
#include "level/LevelViewBase.h"
#include "level/UseMagnifier.h"

namespace vistoro {

using engine::Object;
using engine::Ref;
using engine::Vector3;

namespace {

constexpr float CameraDepth = -10;
const Vector3 UsualCamera { 9, 9, CameraDepth };
constexpr float UsualCameraSize = 7;
constexpr float LabelHeight = 1.2f; // of the label over a find, interface units

} // namespace

MapLevelCoin::MapLevelCoin(const Ref<CoinLevel>& files, ::vistoro::EMainType eMainType)
    : MapLevelBase({ files->MapID(), eMainType, &files->CurrentMapAsset(), &files->CurrentSceneAsset(),
        &files->CoinAdapterAsset() }),
      coinLevel(files)
{
}

std::vector<Ref<Object>> MapLevelCoin::ItemsInReach() const
{
    std::vector<Ref<Object>> items;
    for (const Coin& coin : coins) {
        items.push_back(coin.object);
    }
    return items;
}

std::string MapLevelCoin::GetItemName(const std::string& name) const
{
    const ILData* names = coinLevelMapData.IlDatas.Find(name);
    const std::string text = names ? names->GetData() : std::string();
    return text.empty() ? name : text;
}

// The coins.

void MapLevelCoin::OnSceneLoaded()
{
    MapLevelBase::OnSceneLoaded();
    Analytics::LevelLoading(Place(), engine::Clock::UnscaledTime() - LevelManager::Instance()->LoadingTime());
    DestroyItemsOnAnimations();
    layers.push_back(engine::Instantiate(CurrentAdapterAssetBundle()->Find<engine::Template>("Cove")));
    LoadCoinTreasures();

    const Ref<engine::Camera> camera = engine::Camera::Main();
    const engine::Vector2 place = coinLevel->cameraPos;
    camera->GetTransform().SetPosition(
        place == engine::Vector2() ? UsualCamera : Vector3 { place.x, place.y, CameraDepth });
    camera->SetSize(coinLevel->cameraSize > 0 ? coinLevel->cameraSize : UsualCameraSize);
}

void MapLevelCoin::LoadCoinTreasures()
{
    const auto text = CurrentAdapterAssetBundle()->Find<engine::TextAsset>("CoinLevelMapData");
    coinLevelMapData = SerializeTools::JsonStringToObj<CoinLevelMapData>(text->Text());
    for (const CoinData& data : coinLevelMapData.AnimationCoinDatas) {
        if (const Ref<Object> parent = ParentOf(data)) {
            PlaceCoin(data, parent);
        } else {
            GameLog::LogError("没有找到这个宝藏的父物体");
        }
    }

    const auto config = GameConfig::GetConfig<CoinRemoteConfig>();
    const auto countOf = [this](bool areMany) {
        const auto isOfSize = [&](const CoinData& data) { return (data.sizeType == CoinData::Many) == areMany; };
        return static_cast<int>(std::ranges::count_if(coinLevelMapData.AnimationCoinDatas, isOfSize));
    };
    int ones = config->once_coin_show_count - countOf(false), many = config->many_coin_show_count - countOf(true);
    if (SROptions::IsOpenCheat() && SROptions::Current().IsShowCoinAllPoint) {
        ones = many = static_cast<int>(coinLevelMapData.CoinDatas.size());
    }
    const Ref<Object> oneLayer = layers.emplace_back(Object::Create("CoinOneTreasures"));
    const Ref<Object> manyLayer = layers.emplace_back(Object::Create("CoinManyTreasures"));
    std::vector<CoinData> places = coinLevelMapData.CoinDatas;
    while (!places.empty() && (ones > 0 || many > 0)) {
        const auto place = places.begin() + engine::Random::Whole(0, static_cast<int>(places.size()));
        const bool isMany = place->sizeType == CoinData::Many;
        if (int& left = isMany ? many : ones; left > 0) {
            --left;
            PlaceCoin(*place, isMany ? manyLayer : oneLayer);
        }
        places.erase(place);
    }
}

Ref<Object> MapLevelCoin::ParentOf(const CoinData& data) const
{
    for (const char* group : { "Ordinary", "TreasuresOnWhatAnimation", "BigItem" }) {
        if (const Ref<Object> parent = Scene()->Find(group + data.path)) {
            return parent;
        }
    }
    return {};
}

void MapLevelCoin::PlaceCoin(const CoinData& data, const Ref<Object>& parent)
{
    const auto source = CurrentAdapterAssetBundle()->Find<engine::Template>(data.name);
    if (!source) {
        throw engine::KeyNotFound("there is no coin '" + data.name + "'");
    }
    const Ref<Object> item = engine::Instantiate(source, parent);
    item->SetName(data.name);
    if (const Vector3* scale = coinLevelMapData.scaling.Find(data.name); scale && data.path.empty()) {
        item->GetTransform().SetLocalScale(*scale);
    }
    item->GetTransform().SetLocalPosition(data.locPos);
    item->GetTransform().SetAngles(data.rotate);
    SetOrder(item, data.layer);
    EliminateManager::Instance()->AddLevelItemSprite(item, true);

    // The worth stays what it is now, whatever settings arrive while the level is played.
    const auto config = GameConfig::GetConfig<CoinRemoteConfig>();
    const int value = data.sizeType == CoinData::Many ? config->many_coin_value : config->one_coin_value;
    coins.push_back({ item, value });
    ++allCoinCount;
    allCoinAmount += value;
}

// Playing.

void MapLevelCoin::FindItem(const Ref<Object>& item)
{
    MapLevelBase::FindItem(item);
    const auto found = std::ranges::find(coins, item, &Coin::object);
    if (found == coins.end() || isSettled) {
        GameLog::LogError("没有在生成的对象中找到金币");
        return;
    }
    ++findCoinCount;
    findCoinAmount += found->value;
    coins.erase(found);
    EliminateManager::Instance()->ReMoveItem(item);
    MusicManager::Instance()->PlayEffectMusic(ESoundType::audio_click_coin);

    const std::string name = item->Name();
    const Vector3 worldPlace = item->GetTransform().Position(), place = InterfacePlace(worldPlace);
    Analytics::TreasureFind(Place(), name, worldPlace.XY());
    if (const Ref<LevelViewBase> view = View()) {
        view->SetCompletemapText();
        view->RefreshItems(name, place.XY(), {}, true);
        view->ShowLabel({ GetThumbnailSprite(name), { place.x, place.y + LabelHeight, place.z }, allCoinCount,
            findCoinCount, name, false });
    }
    engine::Destroy(item);
}

std::optional<MapLevelCoin::Payment> MapLevelCoin::Settle()
{
    if (std::exchange(isSettled, true)) {
        return {};
    }
    PlayerDataMgr& player = PlayerDataMgr::Instance();
    const Payment payment { player.Coin(), findCoinAmount };
    player.AddCoin("bonus_reward", payment.won);
    return payment;
}

void MapLevelCoin::OnUnLoadLevelBefore()
{
    MapLevelBase::OnUnLoadLevelBefore();
    LevelManager::Instance()->UseMagnifier()->ResetPos();
    for (const Ref<Object>& layer : std::exchange(layers, {})) {
        engine::Destroy(layer);
    }
    coins.clear();
}

} // namespace vistoro
