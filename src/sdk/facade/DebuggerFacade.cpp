#include "sdk/facade/DebuggerFacade.h"

#include "engine/app/App.h"
#include "engine/device/Device.h"
#include "engine/render/Screen.h"
#include "engine/types/Format.h"
#include "sdk/DeviceUtil.h"
#include "sdk/TalvoAppVersion.h"
#include "sdk/TalvoSDK.h"
#include "sdk/TalvoSettings.h"
#include "sdk/ZPVConfig.h"
#include "sdk/runtime/identity/Masked.h"

namespace Talvo {

namespace {

constexpr const char* K_CMD_NAME_DEBUGGER = "talvosdk.engine.dbg";

struct Pages {
    bool isFilled = false;
};

std::string OrNull(const std::string& text)
{
    return text.empty() ? "NULL" : text;
}

void InitDebuggerLayout(TalvoDebugger& debugger)
{
    const TalvoSettings& settings = TalvoSettings::Instance();
    const TalvoAppVersion version = TalvoAppVersion::Load();
    const std::pair<const char*, std::string> texts[] = {
        { "Info/Talvo SDK", TalvoSDK::Version },
        { "Info/SDL Version", engine::Device::EngineVersion() },
        { "Info/Name", settings.ProductName },
        { "Info/Bundle Id", settings.GameIdentifier },
        { "Info/Version", engine::Format("{}  ({})", version.version, version.code) },
    };
    for (const auto& [uri, text] : texts) {
        debugger.AddOption(uri, text);
    }
    debugger.AddOption("Info/Uid", OrNull(TalvoSDK::UID()))->AddCopyButton();
    debugger.AddOption("Info/Device ID", OrNull(TalvoSDK::DeviceId()))->AddCopyButton();
    debugger.AddOption("Info/Push Token", OrNull(Masked(TalvoSDK::PushToken())));
    debugger.AddOption("Info/Auth Token", OrNull(Masked(TalvoSDK::AuthToken())));
    debugger.AddOption("Info/Firebase Id", OrNull(TalvoSDK::FirebaseId()))->AddCopyButton();
    debugger.AddOption("Info/Adjust Id", OrNull(TalvoSDK::AdjustId()))->AddCopyButton();
    debugger.AddOption("Info/IDFA", OrNull(TalvoSDK::IDFA()))->AddCopyButton();
    debugger.AddOption("Info/GSADID", OrNull(TalvoSDK::GSADID()))->AddCopyButton();
    debugger.AddOption("Info/Debug Mode", TalvoSDK::IsDebugMode() ? "true" : "false");
    debugger.AddOption(
        "Info/Screen size", engine::Format("{0} x {1}", engine::Screen::Width(), engine::Screen::Height()));

    debugger.AddOption("Ads/Show Ads Debug Panel", {}, &TalvoSDK::ShowMaxDebugPanel);
    debugger.AddOption("Ads/Banner Id", settings.ADSetting.Android_Banner_ID);
    debugger.AddOption("Ads/Interstitial Id", settings.ADSetting.Android_Interstitial_ID);
    debugger.AddOption("Ads/Rewarded Id", settings.ADSetting.Android_Rewarded_ID);
}

} // namespace

void DebuggerFacade::StartAndroidDebugCmds()
{
    const std::string bundleId = TalvoSDK::AppBundleId();
    if (bundleId.empty()) {
        TalvoSDK::LogE("--- App Bundle Id is empty, please set it first. ---");
    } else if (AndroidSystemPropertiesHelper::GetPropValue(K_CMD_NAME_DEBUGGER) == bundleId) {
        Debugger().ShowAdStatus();
    }
}

TalvoDebugger& DebuggerFacade::Debugger()
{
    TalvoDebugger& debugger = TalvoDebugger::Instance();
    if (!std::exchange(engine::PerRun<Pages>().isFilled, true)) {
        InitDebuggerLayout(debugger);
    }
    return debugger;
}

bool DebuggerFacade::ShowDebugger()
{
    if (TalvoSDK::IsServiceReady()) {
        Debugger().ShowPage();
    }
    return TalvoSDK::IsServiceReady();
}

bool DebuggerFacade::ShowDebuggerWithData(TalvoDebugger*& debugger)
{
    debugger = ShowDebugger() ? &TalvoDebugger::Instance() : nullptr;
    return debugger != nullptr;
}

bool DebuggerFacade::ShowAdStatus()
{
    if (TalvoSDK::IsServiceReady()) {
        Debugger().ShowAdStatus();
    }
    return TalvoSDK::IsServiceReady();
}

std::shared_ptr<OptionLayout> DebuggerFacade::AddOption(
    std::string_view uri, std::string content, engine::Action clickHandler)
{
    return Debugger().AddOption(uri, std::move(content), std::move(clickHandler));
}

} // namespace Talvo
