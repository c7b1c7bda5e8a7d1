#include "store/ILConsts.h"

#include "core/ILUtil.h"
#include "core/TimeUtil.h"
#include "data/GameConfig.h"
#include "engine/text/Money.h"
#include "engine/text/Texts.h"
#include "engine/types/Failure.h"
#include "engine/types/Format.h"
#include "sdk/TalvoSettings.h"
#include "services/IAPDefine.h"
#include "services/TalvoSDKService.h"
#include "store/MainStoreShowConfig.h"
#include "store/SubscriptionConfig.h"

#include <algorithm>

namespace vistoro {

namespace {

/// How the keys of a subscription's texts differ, and how long it runs.
struct Period {
    std::string name;
    int days = 0, weeks = 0;
};

Period PeriodOf(const std::string& id)
{
    const std::string name = IAPDefine::GetSubscriptionItemName(id);
    if (name.empty()) {
        throw engine::ArgumentFailure(id + "找不到对应多语言描述,查看商品ID是否配置正确!!", "id");
    }
    return name == "month" ? Period { name, 30, 4 } : name == "week" ? Period { name, 7, 1 } : Period { name, 365, 52 };
}

void Fill(std::string& text, std::string_view place, std::string_view value)
{
    if (const auto at = text.find(place); at != std::string::npos) {
        text.replace(at, place.size(), value);
    }
}

std::string WithPrice(const std::string& key, const std::string& price)
{
    std::string text = ILUtil::Translate(key);
    Fill(text, "{price}", price);
    return text;
}

std::string Amount(double value, const std::string& productName)
{
    const std::string currency = TalvoSDKService::GetProductCurrencyCode(productName);
    return currency + engine::Money::WriteNumber(TimeUtil::FormatDouble(value), currency, engine::Texts::Language());
}

/// What so many magnifiers cost, at half the price of the smallest pack each.
std::string PriceOfHints(double count)
{
    const std::string pack = IAPDefine::Get099HintProductName();
    return Amount(TalvoSDKService::GetProductPrice(pack) * 0.5 * count, pack);
}

double HintsForCoins(int coins)
{
    const StoreProductCategory* shelf = MainStoreShowConfig::Instance()->Find(PropsType::Magnifier);
    return shelf && shelf->exchange_cost > 0 ? static_cast<double>(coins) / shelf->exchange_cost : 0;
}

} // namespace

std::string ILConsts::GetSubsBonusCoinText()
{
    const int coins = GameConfig::GetConfig<SubscriptionConfig>()->daily_bonus;
    return coins == 0 ? std::string() : engine::FormatLoaded(ILUtil::Translate("iap/sub_daily_bonus"), coins);
}

std::string ILConsts::GetBonusCoinSaveText(const std::string& id)
{
    const Period period = PeriodOf(id);
    const double hints = HintsForCoins(GameConfig::GetConfig<SubscriptionConfig>()->daily_bonus) * period.days;
    return WithPrice("iap/sub_desc_" + (period.name == "month" ? "monthly" : period.name), PriceOfHints(hints));
}

std::string ILConsts::GetMonthRewardDesc(int count, bool isColored)
{
    const std::string price = PriceOfHints(count);
    return WithPrice("iap/sub_month_spe_desc", isColored ? "<color=#8f8f8f>" + price + "</color>" : price);
}

std::string ILConsts::GetSubscriptionProductDescText(const std::string& id, const std::string& name)
{
    const Period period = PeriodOf(id);
    return WithPrice(
        "iap/" + period.name + "_desc", Amount(TalvoSDKService::GetProductPrice(name) / period.weeks, name));
}

std::string ILConsts::GetSubscriptionTermsText(const std::string& id, const std::string& price)
{
    return WithPrice("iap/sub_" + PeriodOf(id).name + "_desc", price);
}

std::string ILConsts::GetSubscriptionPurchaseDescText(const std::string& id)
{
    const std::string key = "iap/" + PeriodOf(id).name + "_bom_desc";
    const auto& products = Talvo::TalvoSettings::Instance().Products;
    const auto product = std::ranges::find(products, id, &Talvo::ProductSetting::GooglePlayProductId);
    if (product == products.end()) {
        return {};
    }
    std::string text = WithPrice(key, TalvoSDKService::GetProductPriceString(product->ProductName));
    Fill(text, "{platform}", IAPDefine::GetStorePlatform());
    Fill(text, "{color_start}", "\n<color=\"#333333\">");
    Fill(text, "{color_end}", "</color>");
    return text;
}

std::string ILConsts::GetRedeemedText(int percent)
{
    return WithPrice("iap/sub_desc_redeemed_1", std::to_string(percent));
}

} // namespace vistoro
