#include "sdk/runtime/analytics/StandardEvents.h"

#include "sdk/TalvoSettings.h"
#include "sdk/ZPVConfig.h"
#include "sdk/runtime/analytics/Analytics.h"
#include "sdk/runtime/device/NetworkStatusMonitor.h"

#include <algorithm>

namespace Talvo {

namespace {

void Tell(const std::string& event, EventData data, const EventData& extra = {})
{
    Analytics::Track({ event, Merge(std::move(data), extra) });
}

void TellCurrency(const char* event, const Currency& currency, const EventData& extra)
{
    EventData data { { "virtual_currency_name", currency.name }, { "value", currency.value },
        { "balance", currency.balance }, { "level_name", currency.levelName }, { "item_name", currency.itemName },
        { "item_category", currency.category }, { "scene", currency.scene } };
    Analytics::Track({ .eventName = event,
        .data = Merge(std::move(data), extra),
        .valueToSum = static_cast<double>(currency.value) });
}

} // namespace

// Levels.

void StandardEvents::LevelStart(int level)
{
    Tell("level_start", { { "level", level }, { "item_category", "main" } });
}

void StandardEvents::LogLevelStart(
    const LevelFacts& level, const std::string& startType, bool isReplay, const EventData& extra)
{
    EventData data { { "level", level.id }, { "level_name", level.name }, { "item_category", level.type },
        { "start_type", startType }, { "replay", isReplay ? "true" : "false" } };
    if (!level.itemId.empty()) {
        data.emplace_back("item_id", level.itemId);
    }
    Tell("level_start", std::move(data), extra);
}

void StandardEvents::LogLevelEnd(const LevelFacts& level, const LevelOutcome& end, const EventData& extra)
{
    EventData data { { "level", level.id }, { "level_name", level.name }, { "item_category", level.type },
        { "success", end.result == "success" ? "true" : "false" }, { "result", end.result },
        { "duration", end.duration } };
    if (!level.itemId.empty()) {
        data.emplace_back("item_id", level.itemId);
    }
    if (end.step) {
        data.emplace_back("step", *end.step);
    }
    if (end.score) {
        data.emplace_back("score", *end.score);
    }
    Tell("level_end", std::move(data), extra);
}

void StandardEvents::LevelFirstEnd(const LevelFacts& level, const LevelOutcome& end, const EventData& extra)
{
    EventData data { { "item_category", level.type }, { "level_name", level.name }, { "level", level.id },
        { "success", end.result == "success" ? 1 : 0 }, { "result", end.result } };
    if (end.duration > 0) {
        data.emplace_back("duration", end.duration);
    }
    Tell("level_first_end", std::move(data), extra);
}

void StandardEvents::TrackLevelEndSuccessEvent(int count, const EventData& extra)
{
    if (count <= TalvoSettings::Instance().AnalyticsSetting.levelEndSuccessNum) {
        Analytics::Track({ "level_end_success_" + std::to_string(count), Merge(extra, { { "level", count } }),
            EventPriority::Emergence });
    }
}

void StandardEvents::LevelUp(int level, const std::string& character, const EventData& extra)
{
    Tell("level_up", { { "level", level }, { "character", character } }, extra);
}

void StandardEvents::UnlockAchievement(const std::string& id, const EventData& extra)
{
    Tell("unlock_achievement", { { "achievement_id", id } }, extra);
}

void StandardEvents::HitPoints(const std::string& category, int before, int hp, int after, const EventData& extra)
{
    Tell("hit_points", { { "item_category", category }, { "hp_before", before }, { "hp", hp }, { "hp_after", after } },
        extra);
}

// What the player earns and spends.

std::string StandardEvents::GetCategoryString(CurrencyCategory category)
{
    constexpr const char* Names[] = { "reward", "iap_buy", "igc", "props", "bonus", "behavior", "others" };
    return Names[static_cast<std::size_t>(category)];
}

void StandardEvents::EarnVirtualCurrency(const Currency& currency, const EventData& extra)
{
    TellCurrency("earn_virtual_currency", currency, extra);
}

void StandardEvents::SpendVirtualCurrency(const Currency& currency, const EventData& extra)
{
    TellCurrency("spend_virtual_currency", currency, extra);
    constexpr EventSetting SocialNetworkOnly { false, false, true, false };
    Analytics::Track({ .eventName = "fb_mobile_spent_credits",
                         .data = { { "fb_content_id", currency.itemName }, { "fb_content_type", currency.category } },
                         .valueToSum = static_cast<double>(currency.value) },
        SocialNetworkOnly);
}

void StandardEvents::EarnVirtualCurrency(
    const std::string& name, int value, const std::string& category, int balance, const std::string& sku)
{
    Tell("earn_virtual_currency",
        { { "virtual_currency_name", name }, { "value", value }, { "item_category", category }, { "balance", balance },
            { "sku", sku } });
}

void StandardEvents::SpendVirtualCurrency(const std::string& name, int value, const std::string& category, int balance)
{
    Tell("spend_virtual_currency",
        { { "virtual_currency_name", name }, { "value", value }, { "item_category", category },
            { "balance", balance } });
}

// Purchases.

void StandardEvents::IAPImp(const std::string& category, const EventData& extra)
{
    Tell("iap_imp", { { "item_category", category } }, extra);
}

void StandardEvents::IAPClose(const std::string& category, const EventData& extra)
{
    Tell("iap_close", { { "item_category", category } }, extra);
}

void StandardEvents::IAPClick(const std::string& category, const std::string& productId, const std::string& basePlan,
    const std::string& offerId, const EventData& extra)
{
    const bool isWhole = !basePlan.empty() && !offerId.empty();
    const std::string product = isWhole ? productId + ":" + basePlan + ":" + offerId : productId;
    Tell("iap_clk", { { "item_category", category }, { "item_name", product }, { "product_id", product } }, extra);
}

void StandardEvents::IAPRetFalse(const std::string& category, const std::string& productId, const std::string& reason)
{
    Tell("iap_ret_false",
        { { "item_category", category }, { "item_name", productId }, { "product_id", productId },
            { "result", reason } });
}

void StandardEvents::FirstIAP(const std::string& productId, double value, const std::string& currency)
{
    Tell("first_iap", { { "item_name", productId }, { "value", value }, { "currency", currency } });
}

void StandardEvents::ProductIAP(
    const std::string& productId, const std::string& itemName, double value, const std::string& currency)
{
    std::string event = "iap_" + productId;
    std::ranges::replace(event, '.', '_');
    Tell(event, { { "item_name", itemName }, { "value", value }, { "currency", currency } });
}

void StandardEvents::LogDevAudit(EventData data, const std::string& country, const std::string& network)
{
    Tell("dev_audit", std::move(data),
        { { "country", country.empty() ? ZPVConfig::Facts().ZPV_COUNTRY_CODE : country },
            { "network", network.empty() ? NetworkStatusMonitor::GetNetworkStatus() : network } });
}

} // namespace Talvo
