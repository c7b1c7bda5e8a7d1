#include "services/Analytics.h"

#include "engine/storage/Preferences.h"
#include "engine/types/EnumNames.h"
#include "engine/types/Format.h"
#include "sdk/DeviceUtil.h"
#include "sdk/TalvoSDK.h"
#include "sdk/ZPVConfig.h"
#include "services/TalvoSDKService.h"

namespace vistoro {

using engine::Preferences;
using Talvo::TalvoSDK;

namespace {

constexpr int MaxMilestones = 20; // of a player

std::string CategoryOf(GameType type)
{
    switch (type) {
    case GameType::FindIt:
        return "main";
    case GameType::Match:
        return "match";
    case GameType::Events:
        return "daily_events";
    case GameType::Coin:
        return "bonus";
    case GameType::WhereIs:
        return "tobble";
    case GameType::None:
    case GameType::Challenge:
        break;
    }
    return "none";
}

std::string Lower(std::string name)
{
    name.front() = static_cast<char>(std::tolower(static_cast<unsigned char>(name.front())));
    return name;
}

std::string CategoryOf(ChallengeType type)
{
    return "challenge_" + Lower(engine::EnumName(type));
}

/// "main", "pre_main" for a premium map, "challenges_balloon".
std::string CategoryOf(const LevelPlace& place)
{
    if (place.gameType == GameType::Challenge) {
        return "challenges_" + Lower(engine::EnumName(place.challenge));
    }
    return (place.eMainType == EMainType::Advanced ? "pre_" : "") + CategoryOf(place.gameType);
}

/// Some events say "challenge_balloon", and have always done so.
std::string SingularCategoryOf(const LevelPlace& place)
{
    return place.gameType == GameType::Challenge ? CategoryOf(place.challenge) : CategoryOf(place);
}

/// The classic radar counts challenges among the maps.
std::string RadarCategoryOf(const LevelPlace& place)
{
    return place.gameType == GameType::Challenge ? CategoryOf(GameType::FindIt) : CategoryOf(place);
}

/// "hint" for magnifiers.
std::string NameOf(PropsType prop)
{
    return prop == PropsType::Magnifier ? Analytics::PropertyHint : Lower(engine::EnumName(prop));
}

/// As `level_start` and `level_end` count levels.
int NumberOf(const LevelPlace& place)
{
    return place.gameType == GameType::WhereIs ? 0 : place.index + 1;
}

std::int64_t Milliseconds(double seconds)
{
    return static_cast<std::int64_t>(seconds * 1000);
}

/// The first levels that a player passes are told one by one.
void TellMilestone(const LevelPlace& place, int homePosition)
{
    if (place.gameType != GameType::FindIt && place.gameType != GameType::Match) {
        return;
    }
    constexpr const char* CountKey = "LevelEndSuccessCurrentCount";
    const std::string type = engine::EnumName(place.gameType);
    const std::string key =
        type + "_" + (place.eMainType == EMainType::Advanced ? place.mapID : std::to_string(homePosition));
    const int count = Preferences::GetInt(CountKey);
    if (Preferences::GetInt(key) > 0 || count >= MaxMilestones) {
        return;
    }
    Preferences::SetInt(key, 1);
    Preferences::SetInt(CountKey, count + 1);
    Analytics::LogEvent("level_end_success_" + std::to_string(count + 1),
        { { "item_category", (place.eMainType == EMainType::Advanced ? "pre_" : "") + type } });
}

/// Offers in the other modes are not told.
bool HasRadarOffers(const LevelPlace& place)
{
    return place.gameType != GameType::Coin && place.gameType != GameType::WhereIs;
}

/// Once in a player's life.
void TellFirst(const char* event, const char* key, const LevelPlace& place, double time)
{
    if (place.gameType == GameType::Challenge) {
        return;
    }
    Preferences::SetInt(key, 0);
    Analytics::LogEvent(event,
        { { "item_category", CategoryOf(place.gameType) }, { "item_id", place.mapID },
            { "duration", Milliseconds(time) } });
}

} // namespace

void Analytics::LogEvent(const std::string& name, const Talvo::EventData& data)
{
    TalvoSDK::LogEvent(name, data);
}

void Analytics::SetUserProperty(const std::string& name, const std::string& value)
{
    TalvoSDK::SetUserProperty(name, value);
}

void Analytics::SetCurrentScreen(const std::string& screenName, const std::string& className)
{
    if (!screenName.empty() && !className.empty()) {
        TalvoSDK::SetScreen(screenName, className);
    }
}

void Analytics::InitAnalytics()
{
    SetCurrentScreen("splash", "SplashView");
}

void Analytics::SelectContent(const LevelPlace& place)
{
    LogEvent("select_content", { { "item_category", SingularCategoryOf(place) }, { "item_id", place.mapID } });
}

void Analytics::ChallengesSelectContent(const LevelPlace& place, bool isFromHome)
{
    LogEvent("challenges_select_content",
        { { "item_category", SingularCategoryOf(place) }, { "item_id", place.mapID },
            { "item_name", isFromHome ? "home" : "list" } });
}

void Analytics::ChallengeTutorialClk(const LevelPlace& place)
{
    LogEvent("challenges_tutorial_clk", { { "item_category", SingularCategoryOf(place) }, { "item_id", place.mapID } });
}

void Analytics::HpOut(const LevelPlace& place)
{
    LogEvent("hp_out", { { "item_category", SingularCategoryOf(place) }, { "item_id", place.mapID } });
}

void Analytics::DownloadingPopupImp(const LevelPlace& place, ChallengeType challenge)
{
    const bool isChallenge = place.gameType == GameType::Challenge;
    LogEvent("downloading_popup_imp",
        { { "item_category", isChallenge ? CategoryOf(challenge) : CategoryOf(place) }, { "item_id", place.mapID } });
}

void Analytics::NoWifiPopupImp(const LevelPlace& place, ChallengeType challenge)
{
    const bool isChallenge = place.gameType == GameType::Challenge;
    LogEvent("no_wifi_popup_imp",
        { { "item_category", isChallenge ? CategoryOf(challenge) : CategoryOf(place.gameType) },
            { "item_id", place.mapID } });
}

void Analytics::LevelLoading(const LevelPlace& place, double duration, int levelNumber)
{
    Talvo::EventData data { { "item_category", SingularCategoryOf(place) }, { "item_id", place.mapID },
        { "duration", engine::Format("{0}", static_cast<float>(duration * 1000)) } };
    if (levelNumber > 0) {
        data.emplace_back("level_no", levelNumber);
    }
    LogEvent("level_loading", data);
}

void Analytics::LevelStart(const LevelPlace& place, bool isContinue, StartType startType, int playCount)
{
    const int number = NumberOf(place);
    const char* const startNames[] = { "replay", "play", "continue" };
    LogEvent("level_start",
        { { "item_category", CategoryOf(place) }, { "item_id", place.mapID }, { "no_id", number }, { "level", number },
            { "level_name", place.mapID }, { "play_count", playCount }, { "continue", isContinue ? "true" : "false" },
            { "start_type", startNames[static_cast<int>(startType)] } });
}

void Analytics::LevelEnd(
    const LevelPlace& place, LevelResult result, double time, double levelDuration, int revive, int homePosition)
{
    const int number = NumberOf(place);
    LogEvent("level_end",
        { { "item_category", CategoryOf(place) }, { "item_id", place.mapID }, { "level_name", place.mapID },
            { "result", engine::EnumName(result) },
            { "no_id", place.gameType == GameType::Events ? place.index : number }, { "level", number },
            { "duration", Milliseconds(time) }, { "level_duration", Milliseconds(levelDuration) },
            { "revive", revive } });
    if (result == LevelResult::success) {
        TellMilestone(place, homePosition);
    }
}

void Analytics::DailyEventsStart(const std::string& sceneID, int levelNumber)
{
    LogEvent("daily_events_start", { { "level_name", sceneID }, { "level_no", levelNumber } });
}

void Analytics::DailyEventsEnd(const std::string& sceneID, int levelNumber, bool isSuccess, double time)
{
    LogEvent("daily_events_end",
        { { "level_name", sceneID }, { "level_no", levelNumber }, { "result", isSuccess ? "success" : "exit" },
            { "duration", Milliseconds(time) } });
}

void Analytics::TreasureFind(const LevelPlace& place, const std::string& treasureID, engine::Vector2 position)
{
    LogEvent("treasure_find",
        { { "item_category", SingularCategoryOf(place) }, { "item_id", place.mapID }, { "treasure_id", treasureID },
            { "treasure_coordinate", engine::Format("({0:.2f}, {1:.2f})", position.x, position.y) } });
}

void Analytics::LevelHintClk(const LevelPlace& place, ELevelItemType itemType)
{
    LogEvent("level_hint_clk",
        { { "item_category", CategoryOf(place) }, { "item_name", engine::EnumName(itemType) },
            { "item_id", place.mapID }, { "level", place.level } });
}

void Analytics::LevelHintSuccess(const LevelPlace& place)
{
    LogEvent("level_hint_success",
        { { "item_category", CategoryOf(place) }, { "item_id", place.mapID }, { "level", place.level } });
}

void Analytics::LevelHourglassesClk(const LevelPlace& place, ELevelItemType itemType)
{
    LogEvent("level_hourglasses_clk",
        { { "item_category", SingularCategoryOf(place) }, { "item_id", place.mapID },
            { "item_name", engine::EnumName(itemType) } });
}

void Analytics::CompassClick(const LevelPlace& place, ELevelItemType itemType)
{
    LogEvent("level_compass_clk",
        { { "item_category", CategoryOf(place) }, { "item_id", place.mapID }, { "level", place.level },
            { "item_name", engine::EnumName(itemType) } });
}

void Analytics::CompassUseSuccess(const LevelPlace& place)
{
    LogEvent("level_compass_success",
        { { "item_category", CategoryOf(place) }, { "item_id", place.mapID }, { "level", place.level } });
}

void Analytics::CompassUseResult(const LevelPlace& place, int findCount)
{
    LogEvent("compass_result",
        { { "item_category", CategoryOf(place) }, { "item_id", place.mapID }, { "level", place.level },
            { "num", findCount } });
}

void Analytics::RadarBubImp(const LevelPlace& place, int residueCount)
{
    if (HasRadarOffers(place)) {
        LogEvent("radar_bub_imp",
            { { "item_category", RadarCategoryOf(place) }, { "item_id", place.mapID }, { "num", residueCount } });
    }
}

void Analytics::RadarBubClk(int remainTime)
{
    LogEvent("radar_bub_clk", { { "remain_time", remainTime } });
}

void Analytics::RadarGet(const LevelPlace& place)
{
    if (HasRadarOffers(place)) {
        LogEvent("radar_get",
            { { "item_name", "rads" }, { "num", 1 }, { "item_category", RadarCategoryOf(place) },
                { "item_id", place.mapID } });
    }
}

void Analytics::RadarSuccess(const LevelPlace& place)
{
    if (place.gameType != GameType::WhereIs) {
        LogEvent("radar_success",
            { { "item_category", RadarCategoryOf(place) }, { "item_id", place.mapID }, { "level", place.level } });
    }
}

void Analytics::RadarResult(const LevelPlace& place, int findCount, bool isGuide)
{
    LogEvent("radar_result",
        { { "num", findCount }, { "guide_times", isGuide ? "true" : "false" },
            { "item_category", RadarCategoryOf(place) },
            { "level", place.gameType == GameType::WhereIs ? 0 : place.level } });
}

void Analytics::Radar2Activation(const LevelPlace& place, ERadar2Activation kind)
{
    LogEvent("radar2_activation",
        { { "item_category", CategoryOf(place) }, { "item_id", place.mapID }, { "level", place.level },
            { "activation_type", static_cast<int>(kind) } });
}

void Analytics::AcceleratedScan(const LevelPlace& place, ERadar2Activation kind, int radarLevel)
{
    if (kind == ERadar2Activation::FirstUseFree) {
        return;
    }
    const int source = kind == ERadar2Activation::Free ? 3 : static_cast<int>(kind); // this event counts its own way
    LogEvent("accelerated_scan",
        { { "item_category", CategoryOf(place) }, { "item_id", place.mapID }, { "level", place.level },
            { "item_name", std::to_string(source) }, { "accelerated_order", radarLevel } });
}

void Analytics::Radar2Click(const LevelPlace& place)
{
    LogEvent("radar2_click", { { "item_category", CategoryOf(place) } });
}

void Analytics::Radar2FindSuccess(const LevelPlace& place)
{
    LogEvent("radar2_find_success",
        { { "item_category", CategoryOf(place) }, { "item_id", place.mapID }, { "level", place.level } });
}

void Analytics::Radar2Scan(const LevelPlace& place, int scanningTime, int rangeDuration)
{
    LogEvent("radar2_scan",
        { { "item_category", CategoryOf(place) }, { "item_id", place.mapID }, { "level", place.level },
            { "scanning_time", scanningTime }, { "range_duration", rangeDuration } });
}

void Analytics::BatteryClk(const LevelPlace& place, ELevelItemType itemType)
{
    LogEvent("battery_clk",
        { { "item_category", CategoryOf(place) }, { "item_id", place.mapID }, { "level", place.level },
            { "item_name", engine::EnumName(itemType) } });
}

void Analytics::BatteryUseSuccess(const LevelPlace& place, bool isActivation, int balance)
{
    LogEvent("battery_use_success",
        { { "item_category", CategoryOf(place) }, { "item_id", place.mapID }, { "level", place.level },
            { "item_name", isActivation ? "1" : "2" }, { "balance", balance } });
}

void Analytics::SettlementImp(const std::string& mapID, MapDownloadStep step)
{
    LogEvent("settlement_imp", { { "item_id", mapID }, { "step", engine::EnumName(step) } });
}

void Analytics::NewPictureUnlockImp(const LevelPlace& next, bool toNextLevel)
{
    LogEvent("new_picture_unlock_clk",
        { { "item_category", CategoryOf(next) }, { "item_id", next.mapID },
            { "item_name", toNextLevel ? "level" : "home" } });
}

void Analytics::NewPictureHomeClk(const LevelPlace& place)
{
    LogEvent("new_picture_home_clk", { { "item_category", SingularCategoryOf(place) }, { "item_id", place.mapID } });
}

void Analytics::TimeQuestImp(GameType gameType, int level)
{
    LogEvent("timequest_imp", { { "item_category", CategoryOf(gameType) }, { "level", level } });
}

void Analytics::TimeQuestFinish(GameType gameType, int level, int findCount, int time)
{
    LogEvent("timequest_finish",
        { { "item_category", CategoryOf(gameType) }, { "level", level }, { "num", findCount }, { "time", time } });
}

void Analytics::PrefectQuestFinishAnalyticsEvent(int findCount, int streak, int time, bool isDone, int special)
{
    LogEvent("perfect_quest_finish",
        { { "item_category", "Classic" }, { "num", findCount }, { "task_num", streak }, { "time", time },
            { "result", isDone ? 1 : 0 }, { "extra_num", special } });
}

void Analytics::StaminaGet(const LevelPlace& place, EStaminaGetType source, int count, int balance, int multiplier)
{
    const std::string name = source == EStaminaGetType::rads_stamina_x ? "rads_stamina_" + std::to_string(multiplier)
                                                                       : engine::EnumName(source);
    LogEvent("stamina_get",
        { { "item_name", name }, { "num", count }, { "balance", balance }, { "item_category", CategoryOf(place) },
            { "item_id", place.mapID } });
}

void Analytics::RewardChestClick(const LevelPlace& place, const std::string& chest, int multiplier)
{
    const std::string category = CategoryOf(place.gameType);
    if (multiplier > 1) {
        LogEvent("reward_chest_rads_clk",
            { { "item_category", category }, { "item_id", place.mapID }, { "item_name", chest },
                { "num", multiplier } });
    } else {
        LogEvent(
            "reward_chest_clk", { { "item_category", category }, { "item_id", place.mapID }, { "item_name", chest } });
    }
}

void Analytics::RewardChestPageOpen(const LevelPlace& place, int grade, std::int64_t secondsLeft)
{
    LogEvent("reward_chest_page_open",
        { { "item_category", CategoryOf(place.gameType) }, { "item_id", place.mapID }, { "item_name", grade },
            { "countdown", static_cast<int>(secondsLeft) } });
}

void Analytics::ChestClkShowBubble(int grade)
{
    LogEvent("chest_clk", { { "item_name", grade } });
}

void Analytics::IadPopImp(const LevelPlace& place)
{
    LogEvent("iad_pop_imp",
        { { "level", place.level }, { "item_category", CategoryOf(place) }, { "item_id", place.mapID } });
}

void Analytics::IadPopClk(bool isIads)
{
    LogEvent("iad_pop_clk", { { "item_name", isIads ? "iads" : "rads" } });
}

void Analytics::HPPoints(const std::string& category, int before, int hp, int after)
{
    LogEvent(
        "hp_points", { { "item_category", category }, { "hp_before", before }, { "hp", hp }, { "hp_after", after } });
}

void Analytics::Setting(const std::string& event, ESettingSource source, bool isOn)
{
    LogEvent(event, { { "item_category", engine::EnumName(source) }, { "item_name", isOn ? "on" : "off" } });
}

bool Analytics::IS_FIRST_DRAG()
{
    return Preferences::GetInt("IS_FIRST_DRAG", 1) == 1;
}

bool Analytics::IS_FIRST_ZOOM()
{
    return Preferences::GetInt("IS_FIRST_ZOOM", 1) == 1;
}

void Analytics::FirstDrag(const LevelPlace& place, double time)
{
    TellFirst("first_drag", "IS_FIRST_DRAG", place, time);
}

void Analytics::FirstZoom(const LevelPlace& place, double time)
{
    TellFirst("first_zoom", "IS_FIRST_ZOOM", place, time);
}

void Analytics::IAPImp()
{
    LogEvent("iap_imp", { { "item_category", TalvoSDKService::GetIAPCategory() } });
}

void Analytics::IAPClose()
{
    LogEvent("iap_close", { { "item_category", TalvoSDKService::GetIAPCategory() } });
}

void Analytics::IAPClick(const std::string& category, const std::string& product)
{
    LogEvent("iap_clk", { { "item_category", category }, { "item_name", product }, { "product_id", product } });
}

void Analytics::IAPSubscriptionImp(const std::string& category, const std::string& product)
{
    LogEvent("iap_subscription_imp", { { "item_category", category }, { "item_name", product } });
}

void Analytics::IAPSubscriptionClose(const std::string& category)
{
    LogEvent("iap_subscription_close", { { "item_category", category } });
}

void Analytics::NoAdsPopupClose(const LevelPlace& place)
{
    LogEvent("noads_popup_close", { { "item_category", CategoryOf(place.gameType) }, { "item_id", place.mapID } });
}

void Analytics::ItemStorePopupImg(PropsType prop, bool hasLargest)
{
    LogEvent("product_popup_imp",
        { { "item_category", hasLargest ? "price_two" : "price_one" }, { "item_id", NameOf(prop) + "_popup" },
            { "item_name", hasLargest ? "true" : "false" } });
}

void Analytics::PropGet(
    PropsType prop, PropSource source, int count, const LevelPlace& place, const std::string& product)
{
    const bool isInLevel = place.gameType != GameType::None;
    const bool isBatteryFilm = prop == PropsType::Battery && source == PropSource::rads;
    const std::string id = prop == PropsType::Hourglasses && place.mapID.empty() ? "null" : place.mapID;
    Talvo::EventData data { { "item_name", isBatteryFilm ? "battery_rads" : engine::EnumName(source) },
        { "num", std::to_string(count) }, { "item_category", isInLevel ? CategoryOf(place) : "" }, { "item_id", id },
        { "product_id", product } };
    if (prop == PropsType::Battery || prop == PropsType::Compass) {
        data.push_back({ "level", place.level });
    }
    LogEvent(NameOf(prop) + "_get", data);
}

void Analytics::PropRadsClk(PropsType prop, const LevelPlace& place)
{
    if (prop == PropsType::Magnifier) {
        LogEvent("hint_rads_clk",
            { { "item_category", CategoryOf(place) }, { "item_id", place.mapID }, { "level", place.level } });
    } else if (prop == PropsType::Hourglasses) {
        LogEvent(
            "hourglasses_rads_clk", { { "item_category", SingularCategoryOf(place) }, { "item_id", place.mapID } });
    }
}

void Analytics::GiftpackPopupType(const LevelPlace& place, bool isAutoShow)
{
    LogEvent("giftpack_popup_type",
        { { "popup_type", isAutoShow ? "popup_passive" : "popup_active" }, { "item_category", CategoryOf(place) },
            { "item_id", place.mapID } });
}

void Analytics::GiftPackGet(const LevelPlace& place, EGifType gifType, int buyCount, const std::string& product,
    EEndMethodPreType endMethodPreType)
{
    LogEvent("giftpack_get",
        { { "item_name", engine::EnumName(gifType) }, { "times", buyCount }, { "item_category", CategoryOf(place) },
            { "item_id", place.mapID }, { "product_id", product },
            { "end_method_pre", engine::EnumName(endMethodPreType) } });
}

void Analytics::GiftPackGetSuccess(const LevelPlace& place)
{
    LogEvent("giftpack_get_success_099", { { "item_category", CategoryOf(place) } });
}

void Analytics::NetConnection(bool isNetConnected)
{
    LogEvent("net_connection", { { "item_name", isNetConnected ? "true" : "false" } });
}

void Analytics::DeleteResource()
{
    const Talvo::ZPVConfig::DeviceFacts& device = Talvo::ZPVConfig::Facts();
    if (device.ZPV_MODEL.empty()) {
        Talvo::DeviceUtil::GetDeviceInfo();
    }
    LogEvent("delete_resource", { { "device_type", device.ZPV_BRAND + ":" + device.ZPV_MODEL } });
}

void Analytics::RestoreProgress(bool isSuccess)
{
    LogEvent("restore_progress", { { "item_name", isSuccess ? "true" : "false" } });
}

void Analytics::RestorePopUpViewAnalyticsEvent(const std::string& clickType)
{
    LogEvent("progress_recovery_popup", { { "clk_type", clickType } });
}

void Analytics::EarnVirtualCurrency(
    const std::string& currency, int value, const std::string& itemCategory, int balance)
{
    LogEvent("earn_virtual_currency",
        { { "virtual_currency_name", currency }, { "value", value }, { "item_category", itemCategory },
            { "balance", balance } });
}

void Analytics::EarnVirtualCurrency(
    const std::string& currency, int value, const std::string& itemCategory, int balance, const std::string& levelName)
{
    LogEvent("earn_virtual_currency",
        { { "virtual_currency_name", currency }, { "value", value }, { "item_category", itemCategory },
            { "balance", balance }, { "level_name", levelName } });
}

void Analytics::SpendVirtualCurrency(const std::string& currency, const std::string& levelName, int value,
    int treasureCount, const std::string& itemCategory, int balance, const std::string& itemName)
{
    LogEvent("spend_virtual_currency",
        { { "virtual_currency_name", currency }, { "value", value }, { "item_category", itemCategory },
            { "balance", balance }, { "level_name", levelName }, { "treasure_num", treasureCount },
            { "item_name", itemName } });
}

} // namespace vistoro
