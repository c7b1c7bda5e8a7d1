#include "sdk/facade/AnalyticsFacade.h"

#include "engine/app/App.h"
#include "engine/types/Format.h"
#include "sdk/TalvoSDK.h"
#include "sdk/TalvoSDKModel.h"
#include "sdk/TalvoSettings.h"
#include "sdk/ZPVConfig.h"
#include "sdk/runtime/analytics/Analytics.h"
#include "sdk/runtime/analytics/CrashlyticsAgent.h"
#include "sdk/runtime/analytics/TalvoAnalytics.h"
#include "sdk/runtime/device/NetworkStatusMonitor.h"
#include "sdk/runtime/identity/Masked.h"

#include <algorithm>
#include <mutex>

namespace Talvo {

namespace {

struct Priorities {
    std::mutex mutex;
    std::map<std::string, EventPriority> byEvent {
        { "tch_ad_rev_roas_001", EventPriority::Emergence },
        { "tch_ad_rev_roas_02", EventPriority::Emergence },
        { "level_start", EventPriority::Emergence },
        { "level_end", EventPriority::Emergence },
        { "iap_ret_true", EventPriority::Emergence },
        { "iap_purchase", EventPriority::Emergence },
    };
};

EventData Merge(EventData data, const EventData& extra)
{
    for (const auto& [name, value] : extra) {
        const auto known = std::ranges::find(data, name, &EventData::value_type::first);
        if (known != data.end()) {
            known->second = value;
        } else {
            data.emplace_back(name, value);
        }
    }
    return data;
}

void AddText(EventData& data, const char* name, const std::string& text)
{
    if (!text.empty()) {
        data.emplace_back(name, text);
    }
}

/// `about`: the level or achievement that nobody will hear of.
template <class T> bool IsStarted(const char* operation, const T& about)
{
    if (!TalvoSDK::IsInitialSuccess()) {
        TalvoSDK::LogE(engine::Format(
            ":: {0} {1} :: Please call <TalvoSDK.Start()> first, before you call <{0}>.", operation, about));
    }
    return TalvoSDK::IsInitialSuccess();
}

EventData DataOf(const AnalyticsFacade::Currency& currency)
{
    return { { "virtual_currency_name", currency.name }, { "value", currency.value }, { "balance", currency.balance },
        { "level_name", currency.levelName }, { "item_name", currency.itemName },
        { "item_category", currency.category }, { "scene", currency.scene } };
}

/// The social network gets such an event with what it is worth.
void TrackCurrency(const char* event, const AnalyticsFacade::Currency& currency, const EventData& extra)
{
    const EventPriority priority = AnalyticsFacade::GetEventPriority(event);
    Analytics::Track({ event, Merge(DataOf(currency), extra), priority, static_cast<double>(currency.value) });
}

} // namespace

void AnalyticsFacade::LogEvent(const std::string& eventName, const EventData& data, int priority)
{
    const EventPriority given = priority < 0 ? GetEventPriority(eventName) : static_cast<EventPriority>(priority);
    Analytics::Track({ eventName, data, given });
}

void AnalyticsFacade::SetEventPriority(EventPriority priority, const std::string& eventName)
{
    Priorities& priorities = engine::PerRun<Priorities>();
    const std::lock_guard lock(priorities.mutex);
    priorities.byEvent[eventName] = priority;
}

EventPriority AnalyticsFacade::GetEventPriority(const std::string& eventName)
{
    Priorities& priorities = engine::PerRun<Priorities>();
    const std::lock_guard lock(priorities.mutex);
    const auto found = priorities.byEvent.find(eventName);
    return found == priorities.byEvent.end() ? EventPriority::Default : found->second;
}

// Properties of the player.

void AnalyticsFacade::SetUserProperty(const std::string& key, const std::string& value)
{
    Analytics::SetUserProperty(key, value);
}

void AnalyticsFacade::SetUID(const std::string& uid)
{
    Analytics::SetPredefinedProperty("user_id", uid);
    CrashlyticsAgent::SetUserId(uid);
}

void AnalyticsFacade::SetUserBLevel(int level)
{
    Analytics::SetPredefinedProperty("b_level", std::to_string(level));
    TalvoSDKModel::Instance().SetBLevel(level);
}

void AnalyticsFacade::SetUserBPlay(int count)
{
    Analytics::SetPredefinedProperty("b_play", std::to_string(count));
    TalvoSDKModel::Instance().SetBPlay(count);
}

void AnalyticsFacade::SetScreen(const std::string& screen, const std::string& extra)
{
    if (TalvoSDK::IsInitialSuccess()) {
        Analytics::SetCurrentScreen(screen, extra);
    } else {
        TalvoSDK::LogW(":: SetScreen " + screen + " can not be set before SDK init!");
    }
}

std::string AnalyticsFacade::GetTalvoExperimentGroupId()
{
    return TalvoAnalytics::ExperimentGroupId();
}

// Levels.

void AnalyticsFacade::LogLevelStart(
    const Level& level, const std::string& startType, bool isReplay, const EventData& extra)
{
    if (IsStarted("LogLevelStart", level.id)) {
        EventData data { { "level", level.id }, { "level_name", level.name }, { "item_category", level.type },
            { "start_type", startType }, { "replay", isReplay ? "true" : "false" } };
        AddText(data, "item_id", level.itemId);
        LogEvent("level_start", Merge(std::move(data), extra));
    }
}

void AnalyticsFacade::LogLevelEnd(const Level& level, const LevelEnd& end, const EventData& extra)
{
    if (!IsStarted("LogLevelEnd", level.id)) {
        return;
    }
    const bool isSuccess = end.result == "success";
    EventData data { { "level", level.id }, { "level_name", level.name }, { "item_category", level.type },
        { "success", isSuccess ? "true" : "false" }, { "result", end.result }, { "duration", end.duration } };
    AddText(data, "item_id", level.itemId);
    if (end.step) {
        data.emplace_back("step", *end.step);
    }
    if (end.score) {
        data.emplace_back("score", *end.score);
    }
    LogEvent("level_end", Merge(std::move(data), extra));

    if (isSuccess && TalvoSDK::InitConfig().AutoRecordFinishedLevels) {
        TalvoSDKModel& model = TalvoSDKModel::Instance();
        if (level.type == "main" || level.type == "Main") {
            model.SetBLevel(std::max(level.id, model.BLevel()));
        }
        model.SetBPlay(model.BPlay() + 1);
        LogLevelEndSuccess(model.BPlay(), extra);
    }
}

void AnalyticsFacade::LogLevelFirstEnd(const Level& level, const LevelEnd& end, const EventData& extra)
{
    EventData data { { "item_category", level.type }, { "level_name", level.name }, { "level", level.id },
        { "success", end.result == "success" ? 1 : 0 }, { "result", end.result } };
    if (end.duration > 0) {
        data.emplace_back("duration", end.duration);
    }
    LogEvent("level_first_end", Merge(std::move(data), extra));
}

void AnalyticsFacade::LogLevelEndSuccess(int bPlay, const EventData& extra)
{
    if (bPlay <= TalvoSettings::Instance().AnalyticsSetting.levelEndSuccessNum) {
        LogEvent("level_end_success_" + std::to_string(bPlay), Merge(extra, { { "level", bPlay } }), 0);
    }
}

void AnalyticsFacade::LogLevelUp(int playerLevel, const std::string& characterName, const EventData& extra)
{
    if (IsStarted("LogLevelUp", playerLevel)) {
        LogEvent("level_up", Merge({ { "level", playerLevel }, { "character", characterName } }, extra));
    }
}

void AnalyticsFacade::LogAchievement(const std::string& achievementId, const EventData& extra)
{
    if (IsStarted("LogAchievement", achievementId)) {
        LogEvent("unlock_achievement", Merge({ { "achievement_id", achievementId } }, extra));
    }
}

void AnalyticsFacade::LogHpPoints(const std::string& scene, int hp, int hpBefore, int hpAfter, const EventData& extra)
{
    if (IsStarted("LogHpChanged", hp)) {
        LogEvent("hp_points",
            Merge({ { "item_category", scene }, { "hp", hp }, { "hp_before", hpBefore }, { "hp_after", hpAfter } },
                extra));
    }
}

// What the player earns and spends.

void AnalyticsFacade::LogEarnVirtualCurrency(const Currency& currency, const EventData& extra)
{
    TrackCurrency("earn_virtual_currency", currency, extra);
}

void AnalyticsFacade::LogSpendVirtualCurrency(const Currency& currency, const EventData& extra)
{
    TrackCurrency("spend_virtual_currency", currency, extra);
}

void AnalyticsFacade::LogEarnVirtualCurrencyAndProps(
    const Currency& currency, std::span<const std::string> props, const EventData& extra)
{
    if (currency.value > 0) {
        LogEarnVirtualCurrency(currency, extra);
    }
    for (const std::string& prop : props) {
        Currency one = currency;
        one.name = prop;
        one.value = 1;
        one.balance = 0;
        LogEarnVirtualCurrency(one, extra);
    }
}

// The screens that sell.

void AnalyticsFacade::LogIAPImp(const std::string& scene, const EventData& extra)
{
    LogEvent("iap_imp", Merge({ { "item_category", scene } }, extra));
}

void AnalyticsFacade::LogIAPClose(const std::string& scene, const EventData& extra)
{
    LogEvent("iap_close", Merge({ { "item_category", scene } }, extra));
}

void AnalyticsFacade::LogIAPClick(const std::string& scene, const std::string& productId, const EventData& extra)
{
    LogEvent("iap_clk",
        Merge({ { "item_category", scene }, { "item_name", productId }, { "product_id", productId } }, extra));
}

// The SDK's own.

void AnalyticsFacade::LogSDKInfo(double seconds)
{
    LogEvent("sdk_info",
        { { "boost_time", engine::Format("{:.6f}", seconds) }, { "device_id", Masked(ZPVConfig::ZPV_DEVICE_ID()) },
            { "version", TalvoSDK::Version }, { "network", NetworkStatusMonitor::GetNetworkStatus() } });
}

void AnalyticsFacade::LogDevAudit(const std::string& errorCode, const std::string& err)
{
    LogEvent("dev_audit",
        { { "item_category", "error_event" }, { "item_name", errorCode }, { "err", err },
            { "country", ZPVConfig::Facts().ZPV_COUNTRY_CODE },
            { "network", NetworkStatusMonitor::GetNetworkStatus() } });
}

// Crash reports.

void AnalyticsFacade::CrashLog(const std::string& message)
{
    CrashlyticsAgent::Log(message);
}
void AnalyticsFacade::CrashLogException(const std::string& message)
{
    CrashlyticsAgent::LogException(message);
}
void AnalyticsFacade::CrashSetCustomKeys(const std::string& key, const std::string& value)
{
    CrashlyticsAgent::SetCustomKey(key, value);
}

} // namespace Talvo
