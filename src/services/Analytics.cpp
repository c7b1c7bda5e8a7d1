#include "services/Analytics.h"

#include "sdk/DeviceUtil.h"
#include "sdk/TalvoSDK.h"
#include "sdk/ZPVConfig.h"

namespace vistoro {

using Talvo::TalvoSDK;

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
