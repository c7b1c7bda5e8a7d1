#include "sdk/runtime/analytics/Analytics.h"

#include "engine/app/App.h"
#include "engine/app/Clock.h"
#include "engine/app/Log.h"
#include "engine/types/Format.h"
#include "sdk/CoroutineHelper.h"
#include "sdk/TalvoSettings.h"
#include "sdk/ZPVConfig.h"
#include "sdk/outside/AnalyticsAgent.h"
#include "sdk/outside/CloudBackend.h"
#include "sdk/runtime/analytics/Channels.h"
#include "sdk/runtime/analytics/CrashlyticsAgent.h"
#include "sdk/runtime/analytics/TalvoAnalytics.h"
#include "sdk/runtime/identity/FirebaseUtil.h"
#include "sdk/runtime/identity/Masked.h"

#include <algorithm>
#include <atomic>
#include <cmath>
#include <map>
#include <mutex>
#include <string_view>

namespace Talvo {

namespace {

constexpr double ReportInterval = 120; // seconds between two reports of how many events have arrived
constexpr double LargestPlausibleRevenue = 5; // dollars at once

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

struct AnalyticsState {
    Priorities priorities;
    FirebaseEventDriver firebase;
    AdjustEventDriver adjust;
    FBEventDriver facebook;
    TalvoEventDriver talvo;
    std::atomic<double> lastReport { 0 };
    std::atomic<bool> isDebug { false }, tellsTch02 { false };
    double tch02Target = 0.2;
    bool isServiceStarted = false;
};

AnalyticsState& State()
{
    return engine::PerRun<AnalyticsState>();
}

EventSetting SettingOf(std::string_view event)
{
    struct Rule {
        std::string_view event;
        EventSetting setting;
    };
    constexpr Rule Rules[] = {
        { "sdk_info", { .EnableAdjustAnalytics = false, .EnableFacebookAnalytics = false } },
        { "dma_gg", { .EnableAdjustAnalytics = false, .EnableTalvoAnalytics = false } },
        { "tch_ad_rev_value_abnormal", { .EnableAdjustAnalytics = false, .EnableFacebookAnalytics = false } },
    };
    for (const Rule& rule : Rules) {
        if (rule.event == event) {
            return rule.setting;
        }
    }
    return {};
}

/// Where the SDK's own properties go.
struct Route {
    std::string_view name;
    bool isIdentity = false; ///< the publisher's service has an own place for it
    bool isProperty = true;
    bool isForCloud = false;
};
constexpr Route Routes[] = {
    { "user_id", true },
    { "device_id", true },
    { "android_id", true },
    { "ad_id", true },
    { "idfv", true },
    { "idfa", true },
    { "adjust_id", true, false, true },
    { "b_level" },
    { "b_play" },
    { "first_open_time" },
    { "user_created_timestamp" },
    { "is_iap_user" },
    { "network" },
    { "att_status" },
    { "noti_perm" },
    { "talvo_analytics_exp" },
    { "sign_up_method" },
};

void TellSocialPurchase(double value)
{
    State().facebook.AddEvent({ .eventName = "fb_mobile_purchase",
        .data = { { "fb_currency", "USD" }, { "fb_content_type", "ads" }, { "ad_platform", "MAX" } },
        .valueToSum = value });
}

} // namespace

std::string EventSetting::ToString() const
{
    return engine::Format("EvenSetting: firebase:{}, adjust:{}, facebook:{}, talvo:{}", EnableFirebaseAnalytics,
        EnableAdjustAnalytics, EnableFacebookAnalytics, EnableTalvoAnalytics);
}

void Analytics::Init()
{
    // Both are made here, since other threads ask for them from now on.
    State();
    TalvoAnalytics::IsReady();
}

void Analytics::OnFirebaseInitCompleted()
{
    constexpr double SessionSeconds = 30 * 60;
    CloudBackend::Current().CollectAnalytics(SessionSeconds);
    State().firebase.TriggerFlush();
}
void Analytics::OnAdjustInitComplete()
{
    State().adjust.TriggerFlush();
}
void Analytics::OnFBInitComplete()
{
    State().facebook.TriggerFlush();
}

void Analytics::InitTalvoAnalyticService(const std::string& firebaseId)
{
    if (!std::exchange(State().isServiceStarted, true)) {
        TalvoAnalytics::Init(firebaseId, [] { CoroutineHelper::StartDelayed(0.1, &ShouldFlushTalvoEvents); });
    }
}

void Analytics::ShouldFlushTalvoEvents()
{
    if (TalvoAnalytics::IsReady() && !State().talvo.IsReady() && !ZPVConfig::ZPV_UID().empty()) {
        State().talvo.TriggerFlush();
    }
}

bool Analytics::IsFirebaseReady()
{
    return FirebaseUtil::IsReady();
}
bool Analytics::IsTalvoAnalyticsReady()
{
    return TalvoAnalytics::IsReady();
}

void Analytics::SetEventPriority(EventPriority priority, const std::string& eventName)
{
    Priorities& priorities = State().priorities;
    const std::lock_guard lock(priorities.mutex);
    priorities.byEvent[eventName] = priority;
}

EventPriority Analytics::GetEventPriority(const std::string& eventName)
{
    Priorities& priorities = State().priorities;
    const std::lock_guard lock(priorities.mutex);
    const auto found = priorities.byEvent.find(eventName);
    return found == priorities.byEvent.end() ? EventPriority::Default : found->second;
}

void Analytics::Track(TrackingEvent event, const std::optional<EventSetting>& given)
{
    AnalyticsState& state = State();
    event.priority = event.priority.value_or(GetEventPriority(event.eventName));
    const EventSetting setting = given.value_or(SettingOf(event.eventName));
    if (state.isDebug) {
        std::string data;
        for (const auto& [name, value] : event.data) {
            data += " " + name + "=" + (name == "device_id" ? Masked(ToText(value)) : ToText(value));
        }
        engine::Log::Info(engine::Format("[SDK] TrackEvent: {} | priority: {} | data:{} | eventSetting: {}",
            event.eventName, static_cast<int>(*event.priority), data, setting.ToString()));
    }
    if (setting.EnableTalvoAnalytics) {
        state.talvo.AddEvent(event);
    }
    if (setting.EnableFirebaseAnalytics) {
        state.firebase.AddEvent(event);
    }
    if (setting.EnableAdjustAnalytics) {
        state.adjust.AddEvent(event);
    }
    if (setting.EnableFacebookAnalytics) {
        state.facebook.AddEvent(std::move(event));
    }
}

std::string Analytics::GetAdjustEventToken(const std::string& eventName)
{
    const std::vector<AdjustEvent>& known = TalvoSettings::Instance().AnalyticsSetting.adjustEventList;
    const auto found = std::ranges::find(known, eventName, &AdjustEvent::EventName);
    return found == known.end() ? std::string() : found->AndroidToken;
}

void Analytics::ReportEventSuccessRate()
{
    const double now = engine::Clock::Time();
    if (TalvoAnalytics::IsReady() && now - State().lastReport >= ReportInterval) {
        State().lastReport = now;
        AnalyticsAgent::Current().ReportEventSuccessRate();
    }
}

void Analytics::SetUserProperty(const std::string& name, const std::string& value)
{
    if (!value.empty()) { // the publisher's service knows no empty ones
        State().talvo.AddProperty(name, value);
    }
    State().firebase.AddProperty(name, value);
    ReportEventSuccessRate();
}

void Analytics::SetPredefinedProperty(const std::string& name, const std::string& value)
{
    const auto* route = std::ranges::find(Routes, name, &Route::name);
    if (route == std::end(Routes)) {
        SetUserProperty(name, value);
    } else if (!value.empty()) {
        if (route->isIdentity) {
            State().talvo.AddIdentity(name, value);
            State().firebase.AddIdentity(name, value);
        }
        if (route->isProperty) {
            State().talvo.AddProperty(name, value);
        }
        if (route->isForCloud) {
            State().firebase.AddProperty(name, value);
        }
    }
}

void Analytics::SetFirebaseUserId(const std::string& id)
{
    if (IsFirebaseReady()) {
        CloudBackend::Current().SetUser(id);
        CrashlyticsAgent::SetUserId(id);
    }
}

void Analytics::SetCurrentScreen(const std::string& screenName, const std::string& className)
{
    if (TalvoAnalytics::IsReady()) {
        AnalyticsAgent::Current().SetScreen(screenName);
    }
    Track({ .eventName = "screen_view", .data = { { "screen_name", screenName }, { "screen_class", className } } });
}

void Analytics::TchRevEvent(const std::string& eventName, const Revenue& revenue)
{
    EventData data { { "ad_platform", revenue.platform }, { "value", revenue.value }, { "currency", "USD" } };
    const std::pair<const char*, const std::string&> order[] = { { "order_type", revenue.orderType },
        { "product_id", revenue.productId }, { "order_id", revenue.orderId }, { "trans_ts", revenue.transTs },
        { "sandbox", revenue.sandbox } };
    for (const auto& [name, text] : order) {
        if (!text.empty()) {
            data.emplace_back(name, text);
        }
    }
    Track({ eventName, std::move(data) }, EventSetting { .EnableAdjustAnalytics = false });
}

void Analytics::Tch001ADRev(double value)
{
    if (value > LargestPlausibleRevenue) {
        TchAdAbnormalEvent(value);
        return;
    }
    TchRevEvent("tch_ad_rev_roas_001", { .value = value });
    if (!State().tellsTch02) {
        TellSocialPurchase(value);
    }
}

void Analytics::Tch02ADRev(double value)
{
    if (State().tellsTch02) {
        TchRevEvent("tch_ad_rev_roas_02", { .value = value });
        TellSocialPurchase(value);
    }
}

void Analytics::TchAdAbnormalEvent(double value)
{
    Track({ .eventName = "tch_ad_rev_value_abnormal",
        .data = { { "ad_platform", "MAX" }, { "value", value }, { "currency", "USD" } } });
}

void Analytics::EnableTch02Event(bool isOn)
{
    State().tellsTch02 = isOn;
}
bool Analytics::IsTch02EventEnabled()
{
    return State().tellsTch02;
}

void Analytics::SetTch02TargetValue(double value)
{
    if (value <= 0) {
        return;
    }
    EnableTch02Event(true);
    if (std::abs(value - State().tch02Target) > 0.001) {
        State().tch02Target = value;
        AnalyticsAgent::Current().SetTch02Value(value);
    }
}

void Analytics::LogCrashlytics(const std::string& message, bool asException)
{
    asException ? CrashlyticsAgent::LogException(message) : CrashlyticsAgent::Log(message);
}

void Analytics::LogCrashlytics(const std::exception_ptr& exception)
{
    CrashlyticsAgent::LogException(exception);
}

void Analytics::EnableDebugAnalytics(bool isOn)
{
    State().isDebug = isOn;
}

} // namespace Talvo
