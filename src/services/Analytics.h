#pragma once

#include "sdk/Values.h"

#include <string>

namespace vistoro {

/// Tells the publisher what players do: one operation for each event, called with
/// plain arguments by the feature that it is about.
class Analytics {
public:
    static constexpr const char* PropertyHint = "hint";
    static constexpr const char* PropertyHourglasses = "hourglasses";
    static constexpr const char* PropertySubscriptionUser = "subscription_user";
    static constexpr const char* PropertyBattery = "battery";
    static constexpr const char* PropertyCompass = "compass";
    static constexpr const char* PropertyAD = "no_ads";

    static void LogEvent(const std::string& name, const Talvo::EventData& data = {});
    static void SetUserProperty(const std::string& name, const std::string& value);
    /// Nothing when either text is empty.
    static void SetCurrentScreen(const std::string& screenName, const std::string& className);

    static void NetConnection(bool isNetConnected);
    static void DeleteResource(); ///< downloaded level files were cleared
    static void RestoreProgress(bool isSuccess);
    static void RestorePopUpViewAnalyticsEvent(const std::string& clickType);

    static void EarnVirtualCurrency(
        const std::string& currency, int value, const std::string& itemCategory, int balance);
    static void EarnVirtualCurrency(const std::string& currency, int value, const std::string& itemCategory,
        int balance, const std::string& levelName);
    static void SpendVirtualCurrency(const std::string& currency, const std::string& levelName, int value,
        int treasureCount, const std::string& itemCategory, int balance, const std::string& itemName);

private:
    friend class FirebaseUtil;
    static void InitAnalytics();
};

} // namespace vistoro
