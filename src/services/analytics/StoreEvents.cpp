#include "services/analytics/StoreEvents.h"

#include "engine/types/EnumNames.h"
#include "sdk/runtime/analytics/Analytics.h"
#include "services/TalvoSDKService.h"
#include "services/analytics/EventForms.h"

namespace vistoro {

using namespace event_forms;

void StoreEvents::IAPImp()
{
    LogEvent("iap_imp", { { "item_category", TalvoSDKService::GetIAPCategory() } });
}

void StoreEvents::IAPClose()
{
    LogEvent("iap_close", { { "item_category", TalvoSDKService::GetIAPCategory() } });
}

void StoreEvents::IAPClick(const std::string& category, const std::string& product)
{
    LogEvent("iap_clk", { { "item_category", category }, { "item_name", product }, { "product_id", product } });
}

void StoreEvents::IAPInitializeFailed()
{
    LogEvent("iap_initialize_failed",
        Talvo::EventSetting { .EnableAdjustAnalytics = false, .EnableFacebookAnalytics = false });
}

void StoreEvents::IAPSubscriptionImp(const std::string& category, const std::string& product)
{
    LogEvent("iap_subscription_imp", { { "item_category", category }, { "item_name", product } });
}

void StoreEvents::IAPSubscriptionClose(const std::string& category)
{
    LogEvent("iap_subscription_close", { { "item_category", category } });
}

void StoreEvents::NoAdsPopupClose(const LevelPlace& place)
{
    LogEvent("noads_popup_close", { { "item_category", CategoryOf(place.gameType) }, { "item_id", place.mapID } });
}

void StoreEvents::ItemStorePopupImg(PropsType prop, bool hasLargest)
{
    LogEvent("product_popup_imp",
        { { "item_category", hasLargest ? "price_two" : "price_one" }, { "item_id", NameOf(prop) + "_popup" },
            { "item_name", TrueOrFalse(hasLargest) } });
}

// Props.

void StoreEvents::PropGet(
    PropsType prop, PropSource source, int count, const LevelPlace& place, const std::string& product)
{
    const std::string event = NameOf(prop) + "_get";
    const std::string category = place.gameType == GameType::None ? "" : CategoryOf(place);
    if (prop == PropsType::Battery || prop == PropsType::Compass) {
        const bool isBatteryFilm = prop == PropsType::Battery && source == PropSource::rads;
        LogEvent(event,
            { { "item_category", category }, { "item_id", place.mapID }, { "level", RunningLevelOf(place) },
                { "item_name", isBatteryFilm ? "battery_rads" : engine::EnumName(source) }, { "product_id", product },
                { "num", count } });
        return;
    }
    const bool saysNull = prop == PropsType::Hourglasses; // instead of nothing
    const std::string homeCategory = saysNull && source == PropSource::home_store ? "null" : "";
    LogEvent(event,
        { { "item_name", engine::EnumName(source) }, { "num", std::to_string(count) },
            { "item_category", category.empty() ? homeCategory : category },
            { "item_id", saysNull && place.mapID.empty() ? "null" : place.mapID }, { "product_id", product } });
}

void StoreEvents::PropRadsClk(PropsType prop, const LevelPlace& place)
{
    if (prop == PropsType::Magnifier) {
        LogEvent("hint_rads_clk",
            { { "item_category", CategoryOf(place) }, { "item_id", place.mapID }, { "level", place.level } });
    } else if (prop == PropsType::Hourglasses) {
        LogEvent("hourglasses_rads_clk", { { "item_category", PlainCategoryOf(place) }, { "item_id", place.mapID } });
    }
}

// Gift packs.

void StoreEvents::GiftpackPopupType(const LevelPlace& place, bool isAutoShow)
{
    LogEvent("giftpack_popup_type",
        { { "popup_type", isAutoShow ? "popup_passive" : "popup_active" }, { "item_category", CategoryOf(place) },
            { "item_id", place.mapID } });
}

void StoreEvents::GiftPackGet(const LevelPlace& place, EGifType gifType, int buyCount, const std::string& product,
    EEndMethodPreType endMethodPreType)
{
    LogEvent("giftpack_get",
        { { "item_name", engine::EnumName(gifType) }, { "times", buyCount }, { "item_category", CategoryOf(place) },
            { "item_id", place.mapID }, { "product_id", product },
            { "end_method_pre", engine::EnumName(endMethodPreType) } });
}

void StoreEvents::GiftPackGetSuccess(const LevelPlace& place)
{
    LogEvent("giftpack_get_success_099", { { "item_category", CategoryOf(place) } });
}

// Coins and props by number.

void StoreEvents::EarnVirtualCurrency(
    const std::string& currency, int value, const std::string& itemCategory, int balance)
{
    LogEvent("earn_virtual_currency",
        { { "virtual_currency_name", currency }, { "value", value }, { "item_category", itemCategory },
            { "balance", balance } });
}

void StoreEvents::EarnVirtualCurrency(
    const std::string& currency, int value, const std::string& itemCategory, int balance, const std::string& levelName)
{
    LogEvent("earn_virtual_currency",
        { { "virtual_currency_name", currency }, { "value", value }, { "item_category", itemCategory },
            { "balance", balance }, { "level_name", levelName } });
}

void StoreEvents::SpendVirtualCurrency(const std::string& currency, const std::string& levelName, int value,
    int treasureCount, const std::string& itemCategory, int balance, const std::string& itemName)
{
    LogEvent("spend_virtual_currency",
        { { "virtual_currency_name", currency }, { "value", value }, { "item_category", itemCategory },
            { "balance", balance }, { "level_name", levelName }, { "treasure_num", treasureCount },
            { "item_name", itemName } });
}

} // namespace vistoro
