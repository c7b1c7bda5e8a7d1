#include "sdk/runtime/identity/AdjustService.h"

#include "engine/app/App.h"
#include "engine/app/Log.h"
#include "engine/types/Format.h"
#include "sdk/CoroutineHelper.h"
#include "sdk/outside/Attribution.h"
#include "sdk/runtime/analytics/Analytics.h"
#include "sdk/runtime/consent/Partners.h"

namespace Talvo {

using engine::Log;

namespace {

constexpr const char* LOG_TAG = "[ADJUST] ";
constexpr const char* K_IAP_PURCHASE = "iap_purchase";
constexpr const char* K_SUB_PURCHASE = "sub_purchase";
constexpr double DelayTime = 5; // seconds that the service holds back its first report
constexpr double ReadyTime = 5.1;

} // namespace

AdjustService& AdjustService::Instance()
{
    return engine::PerRun<AdjustService>();
}

void AdjustService::Start(Options options)
{
    if (options.appToken.empty()) {
        Log::Error(std::string(LOG_TAG) + "Adjust没有设置token，无法进行初始化");
        return;
    }
    // Its first report is about the player already.
    Partners::Tell([options = std::move(options)] { CoroutineHelper::Begin(Run(options)); });
}

engine::Task<> AdjustService::Run(Options options)
{
    Attribution::Options start;
    start.appToken = options.appToken;
    for (const auto& [name, value] :
        { std::pair("user_pseudo_id", &options.firebaseId), std::pair("device_id", &options.deviceId) }) {
        if (!value->empty()) {
            start.sessionParameters.emplace_back(name, *value);
        }
    }
    start.socialAppId = options.fbAppId;
    start.isVerbose = options.showLogs;
    start.startDelay = DelayTime;
    start.onDeeplink = options.onDeeplinkCallback;
    Attribution::Current().Start(start);
    Instance().FetchGoogleAdId(options.onGetGoogleAdIdCallback);
    Log::Info(engine::Format("{}----- Start AdjustService[{}]  AdjustVer:{} -----", LOG_TAG, Version, AdjustVersion));
    co_await engine::Seconds(ReadyTime);
    Instance()._isReady = true;
    if (options.onInitComplete) {
        options.onInitComplete(Instance().AdjustId());
    }
}

const std::string& AdjustService::AdjustId()
{
    if (_adjustId.empty()) {
        _adjustId = Attribution::Current().DeviceId();
    }
    return _adjustId;
}

const std::string& AdjustService::GoogleAdId()
{
    if (_googleAdId.empty()) {
        FetchGoogleAdId({});
    }
    return _googleAdId;
}

void AdjustService::FetchGoogleAdId(std::function<void(const std::string&)> callback)
{
    const auto take = [callback = std::move(callback)](const std::string& id) {
        if (!id.empty()) {
            Instance()._googleAdId = id;
            if (callback) {
                callback(id);
            }
        }
    };
    Partners::Tell([take] { Attribution::Current().GetAdvertisingId(take); });
}

void AdjustService::TrackADRevenue(double value, const std::string& currency, const std::string& network,
    const std::string& unit, const std::string& placement)
{
    const Attribution::AdRevenue revenue { "applovin_max_sdk", value, currency.empty() ? "USD" : currency, network,
        unit, placement };
    Partners::Tell([revenue] { Attribution::Current().TrackAdRevenue(revenue); });
}

void AdjustService::TrackIAPPurchase(double revenue, const std::string& productId)
{
    TrackPurchase(K_IAP_PURCHASE, revenue, productId);
}
void AdjustService::TrackSubPurchase(double revenue, const std::string& productId)
{
    TrackPurchase(K_SUB_PURCHASE, revenue, productId);
}

void AdjustService::TrackPurchase(const char* event, double revenue, const std::string& productId)
{
    if (const std::string token = Analytics::GetAdjustEventToken(event); !token.empty()) {
        Partners::Tell([token, revenue, productId] {
            Attribution::Current().TrackEvent(token, revenue, "USD",
                { { "platform", "google_play" }, { "product_id", productId }, { "value", revenue } });
        });
    }
}

} // namespace Talvo
