#include "data/PlayerDataMgr.h"

#include "core/CoreEvents.h"
#include "core/CoroutineTools.h"
#include "core/EventMgr.h"
#include "core/FileTools.h"
#include "core/MusicManager.h"
#include "core/SerializeTools.h"
#include "data/AllConfigManager.h"
#include "data/ChallengeGameProgress.h"
#include "data/CurrentLevel.h"
#include "data/DamagedFile.h"
#include "data/FireStorePlayerData.h"
#include "data/GameConfig.h"
#include "data/GameGlobalData.h"
#include "data/MainMapListViewManager.h"
#include "data/NativeDataManager.h"
#include "data/PlayerDataExceptions.h"
#include "data/PlayerData_Prefs.h"
#include "data/ToNextMapConfig.h"
#include "data/VitalitySystemData.h"
#include "data/WhereIsItemViewData.h"
#include "engine/app/App.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "engine/storage/Preferences.h"
#include "sdk/TalvoSDK.h"
#include "sdk/outside/CloudBackend.h"
#include "services/Analytics.h"
#include "services/FirebaseUtil.h"
#include "services/IAPDefine.h"

#include <algorithm>
#include <array>
#include <limits>

namespace vistoro {

using engine::Preferences;

namespace {

constexpr const char* FreeMapKey = "m_LastSelectedFreeMapId";
constexpr const char* VIPMapKey = "m_LastSelectedVIPMapId";

/// The sum, or the nearest number that an int holds.
int Sum(std::int64_t one, std::int64_t other)
{
    using Limits = std::numeric_limits<int>;
    return static_cast<int>(std::clamp<std::int64_t>(one + other, Limits::min(), Limits::max()));
}

std::string NameOf(PlayerDataMgr::GetItemType type)
{
    return engine::EnumName(type);
}

} // namespace

/// Everything in which the props differ.
struct PlayerDataMgr::Prop {
    PropsType id;
    int PlayerData::*count;
    const char* mirror;
    const char* name; // as a user property and as a currency
    const char* cloudField;
};

const PlayerDataMgr::Prop& PlayerDataMgr::PropOf(PropsType id)
{
    using Prefs = PlayerData_Prefs;
    static const std::array<Prop, 4> props { {
        { PropsType::Magnifier, &PlayerData::MagnifierCount, Prefs::Magnifier, "hint", "magnifier" },
        { PropsType::Hourglasses, &PlayerData::TimerCount, Prefs::Hourglass, "hourglasses", "hourglass" },
        { PropsType::Battery, &PlayerData::BatteryCount, Prefs::Battery, "battery", "battery" },
        { PropsType::Compass, &PlayerData::CompassCount, Prefs::Compass, "compass", "compass" },
    } };
    static const Prop none {};
    const auto found = std::find_if(props.begin(), props.end(), [id](const Prop& prop) { return prop.id == id; });
    return found == props.end() ? none : *found;
}

// Loading and saving.

std::string PlayerDataMgr::JsonPath()
{
    return engine::Folders::Persistent() + "/PlayerData/Data.json";
}

void PlayerDataMgr::SaveOrCreatPlayerData()
{
    player.Save();
}

bool PlayerDataMgr::ChangeTogether(const std::function<void(PlayerData&)>& changes)
{
    const Preferences::Together together; // their copy in the preferences gets all of them or none, too
    const PlayerData before = player;
    player.isHeld = true;
    if (!engine::App::Guard([&] { changes(player); })) {
        player = before;
        PlayerData_Prefs::WriteAll(player);
        return false;
    }
    player.isHeld = before.isHeld;
    SaveOrCreatPlayerData();
    return true;
}

bool PlayerDataMgr::SaveTogether(const std::function<void(PlayerData&)>& changes)
{
    return ChangeTogether(changes) && FileTools::FinishWriting(JsonPath());
}

void PlayerDataMgr::InitData()
{
    ReadPlayerData();
    CoroutineTools::Instance()->StartRoutine(OpenFirstMap());
}

void PlayerDataMgr::ReadPlayerData()
{
    if (!engine::Files::Exists(JsonPath()) && !engine::Files::FolderExists(JsonPath())) {
        if (PlayerData_Prefs::Exists()) { // the file alone was lost
            TryGetPlayerDataFromPrefs();
        } else {
            SaveOrCreatPlayerData();
        }
        return;
    }
    std::string text;
    try {
        text = FileTools::ReadTextFile(JsonPath());
        auto read = SerializeTools::JsonStringToObj<PlayerData>(text);
        for (int PlayerData::*count : { &PlayerData::Coin, &PlayerData::MagnifierCount, &PlayerData::TimerCount,
                 &PlayerData::BatteryCount, &PlayerData::CompassCount }) {
            read.*count = std::max(0, read.*count);
        }
        player = std::move(read);
        if (!PlayerData_Prefs::IsWhole()) { // the preferences were lost, or are those of an earlier version
            PlayerData_Prefs::WriteAll(player);
        }
    } catch (...) {
        // The report says what is wrong with the file, not what the player owns.
        SetDamagedFileAside(JsonPath(), std::current_exception());
        FirebaseUtil::LogException(
            std::make_exception_ptr(engine::FormatFailure("playerdata反序列初始化失败, 序列化字符串:"
                + std::to_string(text.size()) + " bytes, " + engine::DescribeFailure(std::current_exception()))));
        TryGetPlayerDataFromPrefs();
    }
}

void PlayerDataMgr::TryGetPlayerDataFromPrefs()
{
    player = PlayerData();
    PlayerData_Prefs::ReadAll(player);
    SaveOrCreatPlayerData();
}

engine::Task<> PlayerDataMgr::OpenFirstMap()
{
    if (player.PlayerMapInfos.empty()) {
        SaveOrCreatPlayerData();
    }
    co_await engine::Until(&AllConfigManager::AllConfigLoaded);
    const std::shared_ptr<const MainConfige> maps = AllConfigManager::NormalConfige();
    const LevelData* first = maps == nullptr ? nullptr : maps->GetLevelData(0);
    if (player.PlayerMapInfos.empty() && first != nullptr) {
        player.GetOrAddPlayerMapInfo(first->map_id);
    }
    player.AdjustingData();
}

// Coins.

void PlayerDataMgr::SetCoin(int value)
{
    player.Coin = std::max(0, value);
    PlayerData_Prefs::SetCoin(player.Coin);
    EventMgr::Instance().Raise(CoinChangeEvent()); // labels change before the disk has its turn
    SaveOrCreatPlayerData();
    NativeDataManager::SaveWaitingData(); // with the finds and whatever else has earned the coins
    Analytics::SetUserProperty("coin", std::to_string(player.Coin));
    FireStorePlayerData::UploadCustomData({ { "coin", player.Coin } });
}

void PlayerDataMgr::AddCoin_NotAnalytics(int addCount)
{
    SetCoin(Sum(Coin(), addCount));
    GameGlobalData& global = GameGlobalData::Instance();
    global.SetNonIAPCoin(Sum(global.NonIAPCoin(), addCount));
}

void PlayerDataMgr::AddCoin(const std::string& category, int count, bool isIapCoin)
{
    const std::string level = CurrentLevel::Instance().mapID;
    SetCoin(Sum(Coin(), count));
    GameGlobalData& global = GameGlobalData::Instance();
    if (isIapCoin) {
        global.SetIAPCoin(Sum(global.IAPCoin(), count));
    } else {
        global.SetNonIAPCoin(Sum(global.NonIAPCoin(), count));
    }
    Analytics::EarnVirtualCurrency("coin", count, category, Coin(), level);
}

void PlayerDataMgr::Owe(const std::string& category, int count)
{
    if (count > 0) {
        player.Owed.push_back({ category, count });
    }
}

void PlayerDataMgr::OweSoFar(const std::string& category, int count)
{
    std::erase_if(player.Owed, [&](const OwedCoins& owed) { return owed.category == category; });
    Owe(category, count);
    SaveOrCreatPlayerData();
}

int PlayerDataMgr::Owed(const std::string& category) const
{
    const auto found = std::ranges::find(player.Owed, category, &OwedCoins::category);
    return found == player.Owed.end() ? 0 : found->count;
}

bool PlayerDataMgr::CollectOwed(const std::string& category, int count)
{
    const auto found = std::ranges::find(player.Owed, category, &OwedCoins::category);
    if (found == player.Owed.end()) {
        return false;
    }
    player.Owed.erase(found);
    AddCoin(category, count);
    return true;
}

void PlayerDataMgr::CollectForgotten()
{
    while (!player.Owed.empty()) {
        const OwedCoins oldest = player.Owed.front();
        CollectOwed(oldest.category, std::max(oldest.count, 0));
    }
}

void PlayerDataMgr::CostCoin(const std::string& category, int count)
{
    CostCoin(category, count, {}, CurrentLevel::Instance().TreasureFindCount());
}

void PlayerDataMgr::CostCoin(const std::string& category, int count, const std::string& itemName, int treasureFindCount)
{
    SetCoin(Sum(Coin(), -std::int64_t { count }));
    Analytics::SpendVirtualCurrency(
        "coin", CurrentLevel::Instance().mapID, count, treasureFindCount, category, Coin(), itemName);
}

// Props.

void PlayerDataMgr::SetProp(const Prop& prop, int value)
{
    int& count = player.*prop.count;
    if (const auto music = MusicManager::Instance(); music && value > count) {
        music->PlayEffectMusic(ESoundType::audio_get_prop);
    }
    count = std::max(0, value);
    Preferences::SetInt(prop.mirror, count);
    SaveOrCreatPlayerData();
    Analytics::SetUserProperty(prop.name, std::to_string(count));
    FireStorePlayerData::UploadCustomData({ { prop.cloudField, count } });
    if (prop.id == PropsType::Compass) {
        EventMgr::Instance().Raise(CompassCountChangedEvent(count));
    }
}

void PlayerDataMgr::AddProp(const Prop& prop, int addCount, GetItemType getItemType)
{
    SetProp(prop, Sum(player.*prop.count, addCount));
    Analytics::EarnVirtualCurrency(prop.name, addCount, NameOf(getItemType), player.*prop.count);
}

void PlayerDataMgr::SetPropWithAnalytics(const Prop& prop, int setCount, GetItemType getItemType)
{
    const std::string level = CurrentLevel::Instance().mapID;
    const int before = player.*prop.count;
    SetProp(prop, setCount);
    const int now = player.*prop.count;
    if (prop.id == PropsType::Compass) {
        Analytics::EarnVirtualCurrency(prop.name, now - before, NameOf(getItemType), now);
    } else {
        Analytics::EarnVirtualCurrency(prop.name, now - before, NameOf(getItemType), now, level);
    }
}

void PlayerDataMgr::CostProp(const Prop& prop, int count, const std::string& category)
{
    SetProp(prop, Sum(player.*prop.count, -std::int64_t { count }));
    Analytics::SpendVirtualCurrency(prop.name, CurrentLevel::Instance().mapID, count,
        CurrentLevel::Instance().TreasureFindCount(), category, player.*prop.count, {});
}

void PlayerDataMgr::SetMagnifierCount(int value)
{
    SetProp(PropOf(PropsType::Magnifier), value);
}
void PlayerDataMgr::AddMagnifier_NotAnalytics(int addCount)
{
    SetMagnifierCount(Sum(MagnifierCount(), addCount));
}
void PlayerDataMgr::AddMagnifier(int addCount, GetItemType getItemType)
{
    AddProp(PropOf(PropsType::Magnifier), addCount, getItemType);
}
void PlayerDataMgr::SetMagnifier(int setCount, GetItemType getItemType)
{
    SetPropWithAnalytics(PropOf(PropsType::Magnifier), setCount, getItemType);
}
void PlayerDataMgr::CostMagnifier(int count)
{
    CostProp(PropOf(PropsType::Magnifier), count);
}

void PlayerDataMgr::SetTimerCount(int value)
{
    SetProp(PropOf(PropsType::Hourglasses), value);
}
void PlayerDataMgr::AddTimer_NotAnalytics(int addCount)
{
    SetTimerCount(Sum(TimerCount(), addCount));
}
void PlayerDataMgr::AddTimers(int addCount, GetItemType getItemType)
{
    AddProp(PropOf(PropsType::Hourglasses), addCount, getItemType);
}
void PlayerDataMgr::SetTimer(int setCount, GetItemType getItemType)
{
    SetPropWithAnalytics(PropOf(PropsType::Hourglasses), setCount, getItemType);
}
void PlayerDataMgr::CostTimer(int count)
{
    CostProp(PropOf(PropsType::Hourglasses), count);
}

void PlayerDataMgr::SetBatteryCount(int value)
{
    SetProp(PropOf(PropsType::Battery), value);
}
void PlayerDataMgr::AddBattery_NotAnalytics(int addCount)
{
    SetBatteryCount(Sum(BatteryCount(), addCount));
}
void PlayerDataMgr::AddBattery(int addCount, GetItemType getItemType)
{
    AddProp(PropOf(PropsType::Battery), addCount, getItemType);
}
void PlayerDataMgr::SetBattery(int setCount, GetItemType getItemType)
{
    SetPropWithAnalytics(PropOf(PropsType::Battery), setCount, getItemType);
}
void PlayerDataMgr::CostBattery(int count, bool isActivation)
{
    CostProp(PropOf(PropsType::Battery), count, isActivation ? "activation" : "expedite");
}

void PlayerDataMgr::SetCompassCount(int value)
{
    SetProp(PropOf(PropsType::Compass), value);
}
void PlayerDataMgr::AddCompass_NotAnalytics(int addCount)
{
    SetCompassCount(Sum(CompassCount(), addCount));
}
void PlayerDataMgr::AddCompass(int addCount, GetItemType getItemType)
{
    AddProp(PropOf(PropsType::Compass), addCount, getItemType);
}
void PlayerDataMgr::AddCompassNotIapBuy(const std::string& item_category, int addCount)
{
    AddCompass_NotAnalytics(addCount);
    Analytics::EarnVirtualCurrency(PropOf(PropsType::Compass).name, addCount, item_category, CompassCount());
}
void PlayerDataMgr::SetCompass(int setCount, GetItemType getItemType)
{
    SetPropWithAnalytics(PropOf(PropsType::Compass), setCount, getItemType);
}
void PlayerDataMgr::CostCompass(int count)
{
    CostProp(PropOf(PropsType::Compass), count);
}

int PlayerDataMgr::GetItemCount(PropsType id) const
{
    const Prop& prop = PropOf(id);
    return prop.count == nullptr ? -1 : player.*prop.count;
}

void PlayerDataMgr::SetItemCount(PropsType id, int setCount, GetItemType getItemType)
{
    if (const Prop& prop = PropOf(id); prop.count != nullptr) {
        SetPropWithAnalytics(prop, setCount, getItemType);
    }
}

void PlayerDataMgr::GetBonus(
    const std::vector<BonusItem>& bonusItems, const std::string& category, GetItemType getItemType, bool sendEvent)
{
    for (const BonusItem& item : bonusItems) {
        GetBonus(item, getItemType, category, sendEvent);
    }
}

void PlayerDataMgr::GetBonus(
    const BonusItem& bonusItem, GetItemType getItemType, const std::string& /*category*/, bool sendEvent)
{
    const int count = GetItemCount(bonusItem.id);
    if (count == -1) {
        return;
    }
    SetItemCount(bonusItem.id, std::max(0, Sum(count, bonusItem.num)), getItemType);
    if (sendEvent) {
        EventMgr::Instance().Raise(EventPropNumChange(bonusItem.id));
    }
}

// Purchases.

void PlayerDataMgr::SetIsNoAD(bool value)
{
    player.IsNoAd = value;
    PlayerData_Prefs::SetIsNoAD(value);
    SaveOrCreatPlayerData();
    Analytics::SetUserProperty(Analytics::PropertyAD, value ? "true" : "false");
    Talvo::TalvoSDK::SetBuyNoAds(value);
    FireStorePlayerData::UploadCustomData({ { "is_no_ad", value } });
}

void PlayerDataMgr::SetPlayerIsPayer(bool isPayer)
{
    player.IsPayer = isPayer;
    PlayerData_Prefs::SetIsPayer(isPayer);
    SaveOrCreatPlayerData();
}

void PlayerDataMgr::AddPlayerPayMoney(double payMoney)
{
    player.PayMoney += payMoney;
    PlayerData_Prefs::SetPayMoney(player.PayMoney);
    SaveOrCreatPlayerData();
}

void PlayerDataMgr::SetHasTryFreeTrial(bool value)
{
    player.HasTryFreeTrial = value;
    PlayerData_Prefs::SetHasTryFreeTrial(value);
}

void PlayerDataMgr::SetSubscription(const std::string& value)
{
    player.Subscription = value;
    PlayerData_Prefs::SetSubscription(value);
}

void PlayerDataMgr::OnBuySubscription(const std::string& subscriptionID, bool isRestored)
{
    SetHasTryFreeTrial(true);
    SetSubscription(subscriptionID);
    // The gift of a restored one belongs to the device that it was bought on.
    if (!isRestored && IAPDefine::IsMonthSubscriptionProduct(subscriptionID) && !player.HasGetMonthSubReward) {
        player.IsMonthGiftOwed = true;
    }
    SaveOrCreatPlayerData();
}

void PlayerDataMgr::AddAdvancedMap(const std::string& mapID)
{
    if (player.AdvancedMap.Add(mapID)) {
        PlayerData_Prefs::SetAdvancedMap(player.AdvancedMap);
        SaveOrCreatPlayerData();
    }
}

void PlayerDataMgr::AddGrantedPurchase(const std::string& transactionId)
{
    player.GrantedPurchases.Add(transactionId);
    PlayerData_Prefs::SetGrantedPurchases(player.GrantedPurchases);
    SaveOrCreatPlayerData();
}

void PlayerDataMgr::SetUUID(const std::string& value)
{
    player.UUID = value;
    SaveOrCreatPlayerData();
}

// Progress.

void PlayerDataMgr::CompleteLevel(ELevelType levelType, EMainType eMainType, const std::string& mapID)
{
    try {
        const int place = GameGlobalData::Instance().GetViewIndex(eMainType, mapID);
        AddPlayerLevelCount(false); // all is saved at the end, whatever happens until then
        if (levelType == ELevelType::Find_It || levelType == ELevelType::Match) {
            player.EndPlay(levelType, mapID);
            player.PassMap(levelType, mapID);
            Owe(Settlement, GameConfig::GetConfig<ToNextMapConfig>()->pass_level_def_reward_coin_count);
        }
        if (levelType == ELevelType::Find_It && eMainType == EMainType::Free) {
            const std::string next = GameGlobalData::Instance().GetViewMapID(EMainType::Free, place + 1);
            if (!next.empty()) {
                player.GetOrAddPlayerMapInfo(next);
            }
            FirebaseUtil::SetCustomData("complete_main_mapID", mapID);
            FirebaseUtil::SetCustomData(
                "complete_main_passedTimes", std::to_string(player.GetMapPassCount(levelType, mapID)));
            FirebaseUtil::SetCustomData("complete_main_playedLevelCount", std::to_string(player.GetUnlockedMapCount()));
        }
        if (levelType == ELevelType::Find_It) {
            const int bLevel = player.GetBLevel();
            Analytics::SetUserProperty("b_level", std::to_string(bLevel));
            Talvo::TalvoSDK::SetUserBLevel(bLevel);
            player.AnalyticsMainAndVipBLevelEvent();
        }
    } catch (...) {
        FirebaseUtil::LogException(std::make_exception_ptr(PlayerCompleteLevelException("PlayerCompleteLevel")),
            engine::DescribeFailure(std::current_exception()));
    }
    SaveOrCreatPlayerData();
    FireStorePlayerData::UploadAllPlayerData();
}

void PlayerDataMgr::AddPlayerLevelCount(bool save)
{
    const int count = ++player.PlayedLevelCount;
    PlayerData_Prefs::SetPlayedLevelCount(count);
    Analytics::SetUserProperty("b_play", std::to_string(count));
    Talvo::TalvoSDK::SetUserBPlay(count);
    if (save) {
        SaveOrCreatPlayerData();
    }
}

void PlayerDataMgr::UnlockNewMap()
{
    const std::vector<std::string>& maps = MainMapListViewManager::Instance().GetShowMapList(EMainType::Free);
    const auto next = std::find_if(
        maps.begin(), maps.end(), [this](const std::string& map) { return !player.PlayerMapInfos.Contains(map); });
    if (next != maps.end()) {
        player.GetOrAddPlayerMapInfo(*next);
    }
}

void PlayerDataMgr::RestorePlayerProgress(const FireStorePlayerData& cloud)
{
    const auto takeLarger = [](auto& local, auto value) { local = std::max(local, decltype(+local)(value)); };

    if (!cloud.uuid.value_or("").empty()) {
        player.UUID = cloud.uuid;
    } else if (const auto user = FirebaseUtil::CurrentUser(); user && UUID().empty()) {
        player.UUID = user->UserId;
    }
    player.IsNoAd |= cloud.is_no_ad;
    player.IsPayer |= cloud.is_payer;
    player.HasTryFreeTrial |= cloud.has_try_free_trial;
    player.HasGetMonthSubReward |= cloud.has_get_month_sub_reward;
    if (Subscription().empty()) {
        player.Subscription = cloud.subscription;
    }
    takeLarger(player.PayMoney, cloud.pay_money);
    takeLarger(player.PlayedLevelCount, cloud.played_level_count);
    if (!cloud.map_info) { // which tells it map by map
        takeLarger(player.MainLevel, cloud.main_level);
    }
    takeLarger(player.Coin, cloud.coin);
    takeLarger(player.MagnifierCount, cloud.magnifier);
    takeLarger(player.TimerCount, cloud.hourglass);
    takeLarger(player.BatteryCount, cloud.battery);
    takeLarger(player.CompassCount, cloud.compass);
    const auto vitality = NativeDataManager::GetNativeData<VitalitySystemData>();
    vitality->SetVitalityCount(std::max(vitality->VitalityCount(), static_cast<float>(cloud.vitality_count)));

    const auto challenges = NativeDataManager::GetNativeData<ChallengeGameProgress>("ChallengeGameProgress");
    for (const auto& [type, progress] : cloud.ChallengeProgress()) {
        if (progress > challenges->GetChallengeTypeProgress(type)) {
            challenges->SetChallengeTypePassLevel(type, progress);
        }
    }

    for (const auto& [mapID, passes] : cloud.MapPasses()) {
        PlayerMapInfo& info = player.PlayerMapInfos[mapID];
        takeLarger(info.mainPass, passes.mainPass);
        takeLarger(info.matchPass, passes.matchPass);
        takeLarger(info.coinLevelUsedCount, passes.coinLevelUsedCount);
    }

    if (cloud.collection_card) {
        const auto cards = NativeDataManager::GetNativeData<WhereIsItemViewData>();
        for (const std::string& card : FireStorePlayerData::SafeNames(*cloud.collection_card)) {
            if (!cards->IsCollected(card)) {
                cards->collectionCard.push_back(card);
            }
        }
        cards->RecoverDataRefreshCard();
    }
    for (const std::string& map :
        FireStorePlayerData::SafeNames(cloud.advanced_map.value_or(std::vector<std::string>()))) {
        player.AdvancedMap.Add(map);
    }
    player.AdjustingData();
    PlayerData_Prefs::WriteAll(player);
    SaveOrCreatPlayerData();
}

// The highlighted maps.

std::string PlayerDataMgr::GetLastSelectedFreeMapId() const
{
    return Preferences::GetText(FreeMapKey);
}
void PlayerDataMgr::SetLastSelectedFreeMapId(const std::string& mapId)
{
    EventMgr::Instance().Raise(FreeLevelItemSelectedChangedEvent(mapId));
    Preferences::SetText(FreeMapKey, mapId);
}
std::string PlayerDataMgr::GetLastSelectedVIPMapId() const
{
    return Preferences::GetText(VIPMapKey);
}
void PlayerDataMgr::SetLastSelectedVIPMapId(const std::string& mapId)
{
    EventMgr::Instance().Raise(VipLevelItemSelectedChangedEvent(mapId));
    Preferences::SetText(VIPMapKey, mapId);
}

} // namespace vistoro
