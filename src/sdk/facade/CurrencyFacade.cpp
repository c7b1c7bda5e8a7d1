#include "sdk/facade/CurrencyFacade.h"

#include "sdk/runtime/analytics/Analytics.h"

#include <utility>

namespace Talvo {

namespace {

constexpr const char *InGame = "in_game", *Store = "store", *HomePage = "home_page";

Currency With(Currency currency, const std::string& category, const std::string& itemName)
{
    currency.category = category;
    currency.itemName = itemName;
    return currency;
}

Currency In(Currency currency, const char* usualScene)
{
    if (currency.scene.empty()) {
        currency.scene = usualScene;
    }
    return currency;
}

void SpendOnEach(
    const Currency& currency, const char* category, const CurrencyFacade::Names& things, const EventData& extra)
{
    for (const std::string& thing : things) {
        Analytics::SpendVirtualCurrency(With(currency, category, thing), extra);
    }
}

} // namespace

// Earned.

void CurrencyFacade::LogEarnVirtualCurrency(const Currency& currency, const EventData& extra)
{
    Analytics::EarnVirtualCurrency(currency, extra);
}

void CurrencyFacade::LogEarnVirtualCurrencyByFirstOpen(Currency currency, const EventData& extra)
{
    Analytics::EarnVirtualCurrency(With(std::move(currency), "reward", "first_open"), extra);
}

void CurrencyFacade::LogEarnVirtualCurrencyBySellItem(Currency currency, const EventData& extra)
{
    currency.category = "igc";
    Analytics::EarnVirtualCurrency(currency, extra);
}

void CurrencyFacade::LogEarnVirtualCurrencyByIGC(
    Currency currency, const std::string& spendCurrencyName, const EventData& extra)
{
    LogEarnVirtualCurrencyAndProps(With(std::move(currency), "igc", spendCurrencyName), {}, extra);
}

void CurrencyFacade::LogEarnPropByProp(Currency prop, const std::string& otherName, const EventData& extra)
{
    prop.value = prop.value == 0 ? 1 : prop.value;
    Analytics::EarnVirtualCurrency(In(With(std::move(prop), "igb", otherName), InGame), extra);
}

void CurrencyFacade::LogEarnVirtualCurrencyAndProps(Currency currency, const Names& props, const EventData& extra)
{
    currency = In(std::move(currency), InGame);
    if (currency.value > 0) {
        Analytics::EarnVirtualCurrency(currency, extra);
    }
    currency.value = 1;
    currency.balance = 0;
    for (const std::string& prop : props) {
        currency.name = prop;
        Analytics::EarnVirtualCurrency(currency, extra);
    }
}

void CurrencyFacade::LogEarnVirtualCurrencyBySign(Currency currency, const Names& props, const EventData& extra)
{
    LogEarnVirtualCurrencyAndProps(In(With(std::move(currency), "reward", "sign"), HomePage), props, extra);
}

void CurrencyFacade::LogEarnVirtualCurrencyByIAP(Currency currency, const Names& props, const EventData& extra)
{
    LogEarnVirtualCurrencyAndProps(In(With(std::move(currency), "iap_buy", "sku"), Store), props, extra);
}

void CurrencyFacade::LogEarnVirtualCurrencyByAds(Currency currency, const Names& props, const EventData& extra)
{
    LogEarnVirtualCurrencyAndProps(In(With(std::move(currency), "reward", "ads"), Store), props, extra);
}

void CurrencyFacade::LogEarnVirtualCurrencyByPaidAds(Currency currency, const Names& props, const EventData& extra)
{
    LogEarnVirtualCurrencyAndProps(With(std::move(currency), "bonus", "ads"), props, extra);
}

void CurrencyFacade::LogEarnVirtualCurrencyByLevelComplete(
    Currency currency, const Names& props, const EventData& extra)
{
    LogEarnVirtualCurrencyAndProps(In(With(std::move(currency), "reward", "level"), Store), props, extra);
}

void CurrencyFacade::LogEarnVirtualCurrencyByLottery(Currency currency, const Names& props, const EventData& extra)
{
    LogEarnVirtualCurrencyAndProps(In(With(std::move(currency), "igb", "lottery"), Store), props, extra);
}

// Spent.

void CurrencyFacade::LogSpendVirtualCurrency(const Currency& currency, const EventData& extra)
{
    Analytics::SpendVirtualCurrency(currency, extra);
}

void CurrencyFacade::LogSpendVirtualCurrencyAsBoost(Currency currency, const EventData& extra)
{
    currency.category = "boost";
    Analytics::SpendVirtualCurrency(currency, extra);
}

void CurrencyFacade::LogSpendVirtualCurrencyWithProp(
    const Currency& currency, const std::string& prop, const EventData& extra)
{
    SpendOnEach(currency, "prop", { prop }, extra);
}

void CurrencyFacade::LogSpendVirtualCurrencyWithProps(
    const Currency& currency, const Names& props, const EventData& extra)
{
    SpendOnEach(currency, "props", props, extra);
}

void CurrencyFacade::LogSpendVirtualCurrencyWithBundle(
    const Currency& currency, const std::string& bundle, const EventData& extra)
{
    SpendOnEach(currency, "bundle", { bundle }, extra);
}

void CurrencyFacade::LogSpendVirtualCurrencyWithBundles(
    const Currency& currency, const Names& bundles, const EventData& extra)
{
    SpendOnEach(currency, "bundle", bundles, extra);
}

void CurrencyFacade::LogSpendPropWithProp(
    const Currency& prop, const std::string& otherName, const std::string& extraCategory, const EventData& extra)
{
    SpendOnEach(prop, extraCategory.empty() ? "prop" : extraCategory.c_str(), { otherName }, extra);
}

} // namespace Talvo
