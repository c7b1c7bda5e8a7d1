#pragma once

#include "sdk/TalvoSDKInitConfig.h"
#include "sdk/facade/AdsFacade.h"
#include "sdk/facade/AnalyticsFacade.h"
#include "sdk/facade/AppFacade.h"
#include "sdk/facade/CurrencyFacade.h"
#include "sdk/facade/DebuggerFacade.h"
#include "sdk/facade/GuidanceFacade.h"
#include "sdk/facade/PurchaseFacade.h"
#include "sdk/facade/RemoteFacade.h"
#include "sdk/facade/WorkFacade.h"

namespace Talvo {

struct CloudUser;
struct TalvoServicesConfig;

/// The publisher's services behind one door. Its rooms stand in `facade/`, one base class
/// each; here is how all of it starts. The game starts it through `TalvoSDKService`.
class TalvoSDK : public AnalyticsFacade,
                 public CurrencyFacade,
                 public GuidanceFacade,
                 public AdsFacade,
                 public PurchaseFacade,
                 public RemoteFacade,
                 public AppFacade,
                 public WorkFacade,
                 public DebuggerFacade {
public:
    static constexpr const char* Version = "1.1.9";

    /// Returns with analytics ready; the cloud backend answers later through `Callbacks`.
    static void Init(TalvoSDKInitConfig config, const engine::Callback<void(bool)>& onComplete = {});
    static void Init(const engine::Callback<void(bool)>& onComplete = {}) { Init(TalvoSDKInitConfig(), onComplete); }
    static const TalvoSDKInitConfig& InitConfig();
    /// The publisher's settings in force: the defaults until the cloud backend has answered.
    static const TalvoServicesConfig& ServicesConfig();
    static bool IsDebugMode();
    static std::optional<CloudUser> FirebaseUser(); ///< none: nobody has signed in to the cloud
    static bool IsInitialSuccess();
    static bool IsFirebaseReady(); ///< the cloud backend can be used
    static bool IsServiceReady(); ///< the whole start-up has run

    struct CallbackGroups {
        struct {
            engine::GuardedEvent<bool> OnAppPaused;
            engine::GuardedEvent<> OnAppQuit;
        } App;
        struct {
            engine::GuardedEvent<bool> OnFirebaseReady;
            engine::GuardedEvent<> OnTalvoServiceReady;
        } SDK;
        struct {
            engine::GuardedEvent<bool> OnRemoteFetchComplete;
        } Remote;
        AdsCallbacks Ads;
        ConsentCallbacks ConsentFlow;
        PurchaseCallbacks IAP;
    };
    static CallbackGroups& Callbacks();

    // Lines of the log, marked as the SDK's.
    static void LogI(const std::string& message);
    static void LogW(const std::string& message);
    static void LogE(const std::string& message);
    static void LogEx(const std::exception_ptr& exception);
    static void LogEx(const std::string& text); ///< as if it had been thrown
};

} // namespace Talvo
