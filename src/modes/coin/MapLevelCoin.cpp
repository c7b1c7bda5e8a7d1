#include "modes/coin/MapLevelCoin.h"

#include "core/GameLog.h"
#include "core/SerializeTools.h"
#include "data/CoinRemoteConfig.h"
#include "data/GameConfig.h"
#include "data/PlayCountMgr.h"
#include "data/PlayerDataMgr.h"
#include "data/SROptions.h"
#include "engine/app/Random.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"
#include "level/LevelStatisticsData.h"
#include "services/Analytics.h"

namespace vistoro {

using engine::Object;
using engine::Ref;
using engine::Vector3;

namespace {

constexpr engine::Vector2 UsualCamera { 9, 9 };
constexpr float UsualCameraSize = 7;
constexpr const char* Reward = "bonus_reward"; // as analytics call what is won

} // namespace

MapLevelCoin::MapLevelCoin(const Ref<CoinLevel>& files, ::vistoro::EMainType eMainType)
    : OneGoMapLevel({ files->MapID(), eMainType, &files->CurrentMapAsset(), &files->CurrentSceneAsset(),
        &files->CoinAdapterAsset() }),
      coinLevel(files)
{
}

std::string MapLevelCoin::GetItemName(const std::string& name) const
{
    return ILData::NameOf(coinLevelMapData.IlDatas, name);
}

// The coins.

void MapLevelCoin::OnSceneLoaded()
{
    OneGoMapLevel::OnSceneLoaded();
    DestroyItemsOnAnimations();
    AddLayer(engine::Instantiate(CurrentAdapterAssetBundle()->Find<engine::Template>("Cove")));
    LoadCoinTreasures();

    InitCamera(coinLevel->cameraPos == engine::Vector2() ? UsualCamera : coinLevel->cameraPos,
        coinLevel->cameraSize > 0 ? coinLevel->cameraSize : UsualCameraSize);
}

void MapLevelCoin::LoadCoinTreasures()
{
    coinLevelMapData = SerializeTools::JsonStringToObj<CoinLevelMapData>(AdapterText("CoinLevelMapData"));
    const auto config = GameConfig::GetConfig<CoinRemoteConfig>();
    int ones = config->once_coin_show_count, many = config->many_coin_show_count;
    for (const CoinData& data : coinLevelMapData.AnimationCoinDatas) {
        if (const Ref<Object> parent = ParentOf(data)) {
            PlaceCoin(data, parent);
            --(data.sizeType == CoinData::Many ? many : ones);
        } else {
            GameLog::LogError("没有找到这个宝藏的父物体");
        }
    }
    if (SROptions::IsOpenCheat() && SROptions::Current().IsShowCoinAllPoint) {
        ones = many = static_cast<int>(coinLevelMapData.CoinDatas.size());
    }
    const Ref<Object> oneLayer = AddLayer(Object::Create("CoinOneTreasures"));
    const Ref<Object> manyLayer = AddLayer(Object::Create("CoinManyTreasures"));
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
    const Vector3* scale = data.path.empty() ? coinLevelMapData.scaling.Find(data.name) : nullptr;
    const Ref<Object> item = PlaceItem(data.name, parent, data.locPos.XY(), data.layer, scale);
    item->SetName(data.name);
    item->GetTransform().SetAngles(data.rotate);
    Hide(item);

    // The worth stays what it is now, whatever settings arrive while the level is played.
    const auto config = GameConfig::GetConfig<CoinRemoteConfig>();
    const int value = data.sizeType == CoinData::Many ? config->many_coin_value : config->one_coin_value;
    worths[item.Get()] = value;
    allCoinAmount += value;
}

int MapLevelCoin::CountPlay()
{
    PlayCountMgr::Instance().AddCoinPlayCount(MapID());
    return PlayCountMgr::Instance().GetCoinPlayCount(MapID());
}

// Playing.

void MapLevelCoin::FindItem(const Ref<Object>& item)
{
    if (isSettled) {
        return; // too late
    }
    if (!Take(item)) {
        GameLog::LogError("没有在生成的对象中找到金币");
        return;
    }
    findCoinAmount += worths[item.Get()];
    PlayerDataMgr::Instance().OweSoFar(Reward, findCoinAmount); // also to who closes the game now
    TellFind({ item->Name(), { item }, static_cast<int>(worths.size()), TreasureFindCount() });
}

std::optional<MapLevelCoin::Payment> MapLevelCoin::Settle()
{
    if (std::exchange(isSettled, true)) {
        return {};
    }
    const double time = LevelStatisticsData::Current().mapTime;
    Analytics::LevelEnd(Place(), Analytics::LevelResult::success, time, time, revive);
    PlayerDataMgr& player = PlayerDataMgr::Instance();
    const Payment payment { player.Coin(), findCoinAmount };
    if (!player.CollectOwed(Reward, payment.won)) {
        player.AddCoin(Reward, 0); // nothing was found, which analytics hear of, too
    }
    return payment;
}

} // namespace vistoro
