#pragma once

#include "engine/async/Task.h"

#include <functional>
#include <string>

namespace Talvo {

/// The attribution service as the SDK uses it: which advertisement brought this player, and what
/// did they bring in?
class AdjustService {
public:
    static constexpr const char* Version = "1.6.1";
    static constexpr const char* AdjustVersion = "4.38.0";

    struct Options {
        std::string appToken; ///< empty: it can't start
        std::string firebaseId, deviceId;
        bool showLogs = false;
        std::string fbAppId;
        std::function<void(const std::string& link)> onDeeplinkCallback;
        std::function<void(const std::string& id)> onGetGoogleAdIdCallback;
        std::function<void(const std::string& adjustId)> onInitComplete; ///< some seconds after the start
    };
    static AdjustService& Instance();
    void Start(Options options); ///< as soon as the player allows it

    bool IsReady() const { return _isReady; }
    const std::string& AdjustId(); ///< empty until the service knows
    const std::string& GoogleAdId(); ///< what is known; asks for it while that is nothing
    static std::string IDFA() { return {}; } ///< only other phones have these two
    static std::string IDFV() { return {}; }

    void TrackADRevenue(double value, const std::string& currency, const std::string& network, const std::string& unit,
        const std::string& placement);
    void TrackIAPPurchase(double revenue, const std::string& productId);
    void TrackSubPurchase(double revenue, const std::string& productId);

private:
    static engine::Task<> Run(Options options);
    void FetchGoogleAdId(std::function<void(const std::string&)> callback);
    void TrackPurchase(const char* event, double revenue, const std::string& productId);

    std::string _googleAdId, _adjustId;
    bool _isReady = false;
};

} // namespace Talvo
