#include "data/FireStorePlayerData.h"

#include "core/GameDefine.h"
#include "core/GameLog.h"
#include "core/ILUtil.h"
#include "core/Loom.h"
#include "core/NetworkUtil.h"
#include "data/AllConfigManager.h"
#include "data/ChallengeGameProgress.h"
#include "data/MainMapListViewManager.h"
#include "data/NativeDataManager.h"
#include "data/PlayerDataMgr.h"
#include "data/VitalitySystemData.h"
#include "data/WhereIsItemViewData.h"
#include "engine/app/App.h"
#include "engine/async/Routine.h"
#include "engine/json/JsonConvert.h"
#include "sdk/outside/CloudBackend.h"
#include "services/FirebaseConst.h"
#include "services/FirebaseUtil.h"

#include <algorithm>
#include <set>

namespace vistoro {

using engine::Json;

namespace {

struct Upload {
    bool IsUploadingPlayerData = false;
    bool isAwaitingUser = false; // until the first sign-in of this install has ended
    bool isLinking = false; // finding out what the cloud has, before the first write
    std::set<std::string> waiting; // names of the fields to write later
    bool isBehind = true; // the whole copy follows the next change: the last run may have left something out
};

Upload& State()
{
    return engine::PerRun<Upload>();
}

void CatchUp()
{
    if (State().isBehind && !State().IsUploadingPlayerData) {
        FireStorePlayerData::UploadAllPlayerData();
    }
}

const PlayerData& Player()
{
    return *PlayerDataMgr::Instance().playerData;
}

bool IsLinked()
{
    return !Player().UUID.value_or("").empty();
}

/// From here on this install's values go to the cloud as they are.
void Link()
{
    if (const auto user = FirebaseUtil::CurrentUser()) { // none: the player has signed out while we asked
        PlayerDataMgr::Instance().SetUUID(user->UserId);
    }
}

void Write(const Json& fields, std::span<const std::string> wholeFields = {})
{
    if (const auto user = FirebaseUtil::CurrentUser()) {
        FirebaseUtil::FireStore_SetData(FirebaseConst::Users, user->UserId, fields, wholeFields);
    }
}

Json AsJson(const FireStorePlayerData& data)
{
    return engine::ValueTypeOf<FireStorePlayerData>().Write(&data, { engine::JsonFlavour::Record, nullptr });
}

Json AsJson(const std::vector<FireStorePlayerData::Field>& fields)
{
    Json data = Json::Object();
    for (const auto& [name, value] : fields) {
        data.Set(name, std::visit([](const auto& held) { return Json(held); }, value));
    }
    return data;
}

/// Amounts that the player can also spend.
constexpr std::pair<const char*, int FireStorePlayerData::*> Wallet[] = { { "coin", &FireStorePlayerData::coin },
    { "magnifier", &FireStorePlayerData::magnifier }, { "hourglass", &FireStorePlayerData::hourglass },
    { "battery", &FireStorePlayerData::battery }, { "compass", &FireStorePlayerData::compass },
    { "played_level_count", &FireStorePlayerData::played_level_count } };

constexpr std::pair<ChallengeType, int FireStorePlayerData::*> Challenges[] = { { ChallengeType::Balloon,
                                                                                    &FireStorePlayerData::c_balloon },
    { ChallengeType::Thief, &FireStorePlayerData::c_thief },
    { ChallengeType::Puppies, &FireStorePlayerData::c_puppies },
    { ChallengeType::Diamond, &FireStorePlayerData::c_diamond } };

template <class T> void AddMissing(std::vector<T>& list, const std::vector<T>& others)
{
    for (const T& item : others) {
        if (std::find(list.begin(), list.end(), item) == list.end()) {
            list.push_back(item);
        }
    }
}

/// Whether the cloud has a better value of a field than this install, or one that can't be compared.
bool IsBetterInCloud(const Json& cloud, const Json& own)
{
    if (cloud.IsNumber() && own.IsNumber()) {
        return cloud.ToNumber() > own.ToNumber();
    }
    if (cloud.IsBool() && own.IsBool()) {
        return cloud.ToBool() && !own.ToBool();
    }
    return !cloud.IsNull() && !(cloud.IsText() && own.IsText());
}

bool IsRicherInCloud(const Json& cloud, const Json& own)
{
    return std::any_of(std::begin(Wallet), std::end(Wallet),
        [&](const auto& amount) { return IsBetterInCloud(cloud[amount.first], own[amount.first]); });
}

} // namespace

void FireStorePlayerMapInfo::Describe(engine::Type<FireStorePlayerMapInfo>& type)
{
    type.Field("mainPass", &FireStorePlayerMapInfo::mainPass);
    type.Field("matchPass", &FireStorePlayerMapInfo::matchPass);
    type.Field("coinLevelUsedCount", &FireStorePlayerMapInfo::coinLevelUsedCount);
}

void FireStorePlayerData::Describe(engine::Type<FireStorePlayerData>& type)
{
    using Data = FireStorePlayerData;
    type.Field("uuid", &Data::uuid);
    type.Field("coin", &Data::coin);
    type.Field("magnifier", &Data::magnifier);
    type.Field("hourglass", &Data::hourglass);
    type.Field("battery", &Data::battery);
    type.Field("compass", &Data::compass);
    type.Field("is_no_ad", &Data::is_no_ad);
    type.Field("is_payer", &Data::is_payer);
    type.Field("has_try_free_trial", &Data::has_try_free_trial);
    type.Field("subscription", &Data::subscription);
    type.Field("pay_money", &Data::pay_money);
    type.Field("has_get_month_sub_reward", &Data::has_get_month_sub_reward);
    type.Field("advanced_map", &Data::advanced_map);
    type.Field("main_level", &Data::main_level);
    type.Field("played_level_count", &Data::played_level_count);
    type.Field("c_balloon", &Data::c_balloon);
    type.Field("c_thief", &Data::c_thief);
    type.Field("c_puppies", &Data::c_puppies);
    type.Field("c_diamond", &Data::c_diamond);
    type.Field("main_pass_arr", &Data::main_pass_arr);
    type.Field("match_pass_arr", &Data::match_pass_arr);
    type.Field("map_info", &Data::map_info);
    type.Field("collection_card", &Data::collection_card);
    type.Field("vitality_count", &Data::vitality_count);
}

// What a document says.

int FireStorePlayerData::GetMainLevel() const
{
    if (AllConfigManager::NormalConfige() == nullptr || !map_info) {
        return 0;
    }
    const std::vector<std::string>& maps = MainMapListViewManager::Instance().GetShowMapList(EMainType::Free);
    const auto passed = std::count_if(maps.begin(), maps.end(), [this](const std::string& map) {
        const FireStorePlayerMapInfo* info = map_info->Find(map);
        return info != nullptr && info->mainPass != 0;
    });
    return std::max(main_level, static_cast<int>(passed));
}

engine::OrderedMap<std::string, FireStorePlayerMapInfo> FireStorePlayerData::MapPasses() const
{
    engine::OrderedMap<std::string, FireStorePlayerMapInfo> passes;
    if (map_info) {
        for (const auto& [map, info] : *map_info) {
            if (NativeDataManager::IsSafeName(map)) {
                passes.Set(map, info);
            }
        }
        return passes;
    }
    // Old documents know only how many maps were passed, or the passes in the order of the maps.
    const std::shared_ptr<const MainConfige> maps = AllConfigManager::NormalConfige();
    const int end = maps == nullptr ? 0 : static_cast<int>(maps->LevelsData().size());
    for (int i = 0; i < end && i <= main_level; ++i) {
        const auto passesIn = [i](const std::optional<std::vector<int>>& list, int missing) {
            return list && i < static_cast<int>(list->size()) ? (*list)[static_cast<std::size_t>(i)] : missing;
        };
        passes.Set(maps->GetLevelData(i)->map_id,
            { passesIn(main_pass_arr, i < main_level ? 1 : 0), passesIn(match_pass_arr, 0), 0 });
    }
    return passes;
}

std::vector<std::pair<ChallengeType, int>> FireStorePlayerData::ChallengeProgress() const
{
    std::vector<std::pair<ChallengeType, int>> progress;
    for (const auto& [type, field] : Challenges) {
        progress.emplace_back(type, this->*field);
    }
    return progress;
}

std::vector<std::string> FireStorePlayerData::SafeNames(const std::vector<std::string>& names)
{
    std::vector<std::string> safe;
    std::copy_if(names.begin(), names.end(), std::back_inserter(safe), &NativeDataManager::IsSafeName);
    return safe;
}

// Reading.

void FireStorePlayerData::FetchUserData(std::function<void(const FireStorePlayerData&)> successCallback,
    std::function<void(const std::string&)> failCallback)
{
    const auto fail = [failCallback = std::move(failCallback)](const std::string&) {
        if (failCallback) {
            Loom::QueueOnMainThread([failCallback] { failCallback(ILUtil::Translate("synchronization_fail")); });
        }
    };
    if (!NetworkUtil::IsNetAvaliable()) {
        GameLog::LogError(GameDefine::LOG_TAG_UPLOAD, "客户端网络异常，无法获取用户数据");
        fail({});
        return;
    }
    const auto user = FirebaseUtil::CurrentUser();
    if (!user) {
        GameLog::LogError(GameDefine::LOG_TAG_UPLOAD, "用户未登录，无法获取用户数据");
        fail({});
        return;
    }
    FirebaseUtil::FireStore_GetDocumentDataAsync<FireStorePlayerData>(
        FirebaseConst::Users, user->UserId,
        [successCallback = std::move(successCallback)](const FireStorePlayerData& data) {
            if (successCallback) {
                Loom::QueueOnMainThread([successCallback, data] { successCallback(data); });
            }
        },
        fail);
}

// Writing.

namespace {

constexpr double UserCheckInterval = 1; // seconds

engine::Task<> UploadOnceSignedIn()
{
    while (!FirebaseUtil::CurrentUser()) {
        co_await engine::Seconds(UserCheckInterval);
    }
    State().isAwaitingUser = false;
    FireStorePlayerData::UploadWaitingData();
}

/// Nobody can write before the cloud knows who plays. What changes until then goes up after that.
bool MustAwaitUser()
{
    if (FirebaseUtil::CurrentUser()) {
        return false;
    }
    if (!std::exchange(State().isAwaitingUser, true)) {
        GameLog::Log(GameDefine::LOG_TAG_UPLOAD, "等待用户登录"); // "waits for the sign-in"
        engine::Start(UploadOnceSignedIn());
    }
    return true;
}

} // namespace

bool FireStorePlayerData::IsCanUploadPlayerData()
{
    if (State().IsUploadingPlayerData) {
        GameLog::Log(GameDefine::LOG_TAG_UPLOAD, "正在上传用户数据, 请勿重复上传"); // that one takes all that is new
        return false;
    }
    if (MustAwaitUser()) {
        return false;
    }
    if (!NetworkUtil::IsNetAvaliable()) {
        GameLog::LogError(GameDefine::LOG_TAG_UPLOAD, "客户端网络异常，无法上传用户数据");
        return false;
    }
    return true;
}

FireStorePlayerData FireStorePlayerData::GenerateFireStorePlayerData()
{
    const PlayerData& player = Player();
    FireStorePlayerData data;
    const auto user = FirebaseUtil::CurrentUser();
    data.uuid = IsLinked() || !user ? player.UUID : user->UserId;
    data.coin = player.Coin;
    data.magnifier = player.MagnifierCount;
    data.hourglass = player.TimerCount;
    data.battery = player.BatteryCount;
    data.compass = player.CompassCount;
    data.is_no_ad = player.IsNoAd;
    data.is_payer = player.IsPayer;
    data.has_try_free_trial = player.HasTryFreeTrial;
    data.subscription = player.Subscription;
    data.pay_money = player.PayMoney;
    data.has_get_month_sub_reward = player.HasGetMonthSubReward;
    data.advanced_map.emplace(player.AdvancedMap.begin(), player.AdvancedMap.end());
    data.main_level = player.GetMainLevel();
    data.played_level_count = player.PlayedLevelCount;
    const auto challenges = NativeDataManager::GetNativeData<ChallengeGameProgress>("ChallengeGameProgress");
    for (const auto& [type, field] : Challenges) {
        const int* progress = challenges->challengeTypeProgress.Find(type);
        data.*field = progress == nullptr ? 0 : *progress;
    }
    data.map_info.emplace();
    for (const auto& [map, info] : player.PlayerMapInfos) {
        data.map_info->Set(map, { info.mainPass, info.matchPass, info.coinLevelUsedCount });
    }
    data.collection_card = NativeDataManager::GetNativeData<WhereIsItemViewData>()->collectionCard;
    data.vitality_count = static_cast<int>(NativeDataManager::GetNativeData<VitalitySystemData>()->VitalityCount());
    return data;
}

/// What only grows: the copy keeps the better value of everything that was reached or bought.
void FireStorePlayerData::Merge(const FireStorePlayerData& cloud)
{
    for (const auto& [type, field] : Challenges) {
        this->*field = std::max(this->*field, cloud.*field);
    }
    main_level = std::max(main_level, cloud.main_level);
    for (const auto& [map, passes] : cloud.MapPasses()) {
        FireStorePlayerMapInfo& info = (*map_info)[map];
        info.mainPass = std::max(info.mainPass, passes.mainPass);
        info.matchPass = std::max(info.matchPass, passes.matchPass);
        info.coinLevelUsedCount = std::max(info.coinLevelUsedCount, passes.coinLevelUsedCount);
    }
    AddMissing(*collection_card, cloud.collection_card.value_or(std::vector<std::string>()));
    AddMissing(*advanced_map, cloud.advanced_map.value_or(std::vector<std::string>()));
    is_no_ad |= cloud.is_no_ad;
    is_payer |= cloud.is_payer;
    has_try_free_trial |= cloud.has_try_free_trial;
    has_get_month_sub_reward |= cloud.has_get_month_sub_reward;
    pay_money = std::max(pay_money, cloud.pay_money);
    if (subscription.value_or("").empty()) {
        subscription = cloud.subscription;
    }
}

/// For an install that doesn't know its copy: what can be spent isn't lowered either.
void FireStorePlayerData::RaiseTo(const FireStorePlayerData& cloud)
{
    for (const auto& [name, amount] : Wallet) {
        this->*amount = std::max(this->*amount, cloud.*amount);
    }
    vitality_count = std::max(vitality_count, cloud.vitality_count);
}

void FireStorePlayerData::UploadAllPlayerData()
{
    State().isBehind = true;
    if (!IsCanUploadPlayerData()) {
        return;
    }
    State().IsUploadingPlayerData = true;
    const auto fail = [](const std::string& failure) {
        State().IsUploadingPlayerData = false;
        State().isBehind = failure != FirebaseUtil::NoFit; // a document that only a newer game can read: no more tries
        if (!State().waiting.empty()) {
            UploadWaitingData();
        }
    };
    FirebaseUtil::FireStore_GetDocumentDataAsync<FireStorePlayerData>(
        FirebaseConst::Users, FirebaseUtil::CurrentUser()->UserId, &FetchUserDataSuccess, fail);
}

void FireStorePlayerData::FetchUserDataSuccess(const FireStorePlayerData& cloud)
{
    engine::App::Guard([&] {
        GameLog::Log(GameDefine::LOG_TAG_UPLOAD, "开始上传玩家数据");
        FireStorePlayerData data = GenerateFireStorePlayerData();
        data.Merge(cloud);
        if (!IsLinked()) {
            if (IsRicherInCloud(AsJson(cloud), AsJson(data))) {
                data.RaiseTo(cloud);
            } else {
                Link();
            }
        }
        Write(AsJson(data));
        State().waiting.clear();
        State().isBehind = false;
    });
    State().IsUploadingPlayerData = false;
}

void FireStorePlayerData::UploadCustomData(const std::vector<Field>& datas)
{
    if (datas.empty()) {
        return;
    }
    const bool isPossible = IsCanUploadPlayerData();
    if (isPossible && IsLinked() && State().waiting.empty()) {
        Write(AsJson(datas));
        CatchUp();
        return;
    }
    for (const auto& [name, value] : datas) {
        State().waiting.insert(name);
    }
    if (isPossible) {
        UploadWaitingData();
    }
}

void FireStorePlayerData::UploadWaitingData()
{
    Upload& state = State();
    const auto user = FirebaseUtil::CurrentUser();
    if (!user || state.isLinking) {
        return;
    }
    const auto write = [&state](const Json& cloud) {
        state.isLinking = false;
        const Json own = AsJson(GenerateFireStorePlayerData()); // more may have changed meanwhile
        if (!IsLinked() && !IsRicherInCloud(cloud, own)) {
            Link();
        }
        Json fields = Json::Object();
        for (const std::string& name : std::exchange(state.waiting, {})) {
            if (IsLinked() || !IsBetterInCloud(cloud[name], own[name])) {
                fields.Set(name, own[name]);
            }
        }
        Write(fields);
        CatchUp();
    };
    if (IsLinked()) {
        write(Json::Object());
        return;
    }
    state.isLinking = true;
    FirebaseUtil::FireStore_GetDocumentDataAsync(
        FirebaseConst::Users, user->UserId, write, [&state, write](const std::string& failure) {
            state.isLinking = false; // what waits goes with the next change
            if (failure == FirebaseUtil::NoDocument) {
                write(Json::Object());
            }
        });
}

} // namespace vistoro
