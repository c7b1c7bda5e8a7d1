#include "data/AdvancedMapRemoteConfig.h"

#include "core/GameLog.h"
#include "core/TimeUtil.h"
#include "data/AllConfigManager.h"
#include "data/GameConfig.h"
#include "data/NativeDataManager.h"
#include "data/VoluntarilyDiscountData.h"
#include "engine/app/Clock.h"
#include "engine/types/Type.h"

#include <algorithm>

namespace vistoro {

using engine::DateTime;

void AdvancedMapRemoteConfig::Product::Describe(engine::Type<Product>& type)
{
    type.Field("map_id", &Product::map_id);
    type.Field("name", &Product::name);
    type.Field("android_id", &Product::android_id);
    type.Field("ios_id", &Product::ios_id);
    type.Field("price", &Product::price);
}

void AdvancedMapRemoteConfig::CoinProduct::Describe(engine::Type<CoinProduct>& type)
{
    type.Field("map_id", &CoinProduct::map_id);
    type.Field("discount", &CoinProduct::discount);
    type.Field("start_time", &CoinProduct::start_time);
    type.Field("end_time", &CoinProduct::end_time);
}

void AdvancedMapRemoteConfig::Describe(engine::Type<AdvancedMapRemoteConfig>& type)
{
    using Config = AdvancedMapRemoteConfig;
    type.Attribute(RemoteConfigAttribute());
    type.Field("premium_map_default_coin", &Config::premium_map_default_coin).Range(0, 1000000);
    type.Field("premium_unlock", &Config::premium_unlock);
    type.Field("default_product", &Config::default_product);
    type.Field("products", &Config::products);
    type.Field("default_coin_map_list", &Config::default_coin_map_list);
    type.Field("not_auto_discount_map_list", &Config::not_auto_discount_map_list);
    type.Field("auto_discount_time", &Config::auto_discount_time).Range(1, 8760);
    type.Field("auto_discount", &Config::auto_discount).Range(0, 100);
    type.Field("discount_map_list", &Config::discount_map_list);
    type.Field("premium_iap_free", &Config::premium_iap_free);
}

void AdvancedMapRemoteConfig::OnFetchConfigSuccess()
{
    for (const CoinProduct& offer : discount_map_list) {
        if (!TimeUtil::FromCompactText(offer.start_time) || !TimeUtil::FromCompactText(offer.end_time)) {
            GameLogExtension::LogError(*this,
                "The discount of '" + offer.map_id + "' never applies: '" + offer.start_time + "' to '" + offer.end_time
                    + "' is no time");
        }
    }
}

std::string AdvancedMapRemoteConfig::GetProductName(const std::string& mapId) const
{
    const auto own =
        std::find_if(products.begin(), products.end(), [&](const Product& product) { return product.map_id == mapId; });
    return own == products.end() ? default_product.name : own->name;
}

MapProductCoin AdvancedMapRemoteConfig::GetMapProductCoin(const std::string& mapId) const
{
    const auto own = default_coin_map_list.find(mapId);
    return { mapId, own == default_coin_map_list.end() ? premium_map_default_coin : own->second };
}

bool AdvancedMapRemoteConfig::HasAutoDiscount(const std::string& mapId) const
{
    const auto& excluded = not_auto_discount_map_list;
    return std::find(excluded.begin(), excluded.end(), mapId) == excluded.end();
}

bool AdvancedMapRemoteConfig::CoinProduct::DiscountAvailable() const
{
    const auto start = TimeUtil::FromCompactText(start_time), end = TimeUtil::FromCompactText(end_time);
    const DateTime now = engine::Calendar::Now();
    return start && end && now > *start && now < *end;
}

DateTime AdvancedMapRemoteConfig::CoinProduct::GetEndTime() const
{
    return TimeUtil::FromCompactText(end_time).value_or(DateTime());
}

std::string AdvancedMapRemoteConfig::AutoDiscountMap() const
{
    std::vector<std::string> candidates;
    if (const auto maps = AllConfigManager::PremiumConfige()) {
        for (const LevelData& level : maps->LevelsData()) {
            if (HasAutoDiscount(level.map_id)) {
                candidates.push_back(level.map_id);
            }
        }
    }
    return NativeDataManager::GetNativeData<VoluntarilyDiscountData>()->GetDiscountMapId(candidates);
}

std::map<std::string, int> AdvancedMapRemoteConfig::DiscountCosts() const
{
    std::map<std::string, int> cheaper;
    const std::string inTurn = AutoDiscountMap();
    if (const auto maps = AllConfigManager::PremiumConfige()) {
        for (const LevelData& level : maps->LevelsData()) {
            const MapProductCoin price = GetMapProductCoin(level.map_id);
            if (price.IsDiscount(inTurn)) {
                cheaper[level.map_id] = price.Cost();
            }
        }
    }
    return cheaper;
}

std::optional<int> MapProductCoin::DiscountCost() const
{
    const auto config = GameConfig::GetConfig<AdvancedMapRemoteConfig>();
    return DiscountCost(config->HasAutoDiscount(mapId) ? config->AutoDiscountMap() : std::string());
}

std::optional<int> MapProductCoin::DiscountCost(const std::string& autoDiscountMap) const
{
    const auto config = GameConfig::GetConfig<AdvancedMapRemoteConfig>();
    const auto partOfPrice = [this](double percent) {
        constexpr double Rounding = 1e-5; // 33.3 comes as a little less, and would cost a coin less
        const int cost = static_cast<int>(std::clamp(percent + Rounding, 0.0, 100.0) * originalCost * 0.01);
        return cost < originalCost ? std::optional(cost) : std::nullopt; // the whole price is no discount
    };
    if (config->HasAutoDiscount(mapId)) {
        return autoDiscountMap == mapId ? partOfPrice(config->auto_discount) : std::nullopt;
    }
    const auto& offers = config->discount_map_list;
    const auto offer = std::find_if(offers.begin(), offers.end(),
        [this](const auto& one) { return one.map_id == mapId && one.DiscountAvailable(); });
    return offer != offers.end() ? partOfPrice(offer->discount) : std::nullopt;
}

double MapProductCoin::DiscountRate() const
{
    return originalCost == 0 ? 0 : (originalCost - Cost()) * 100.0 / originalCost;
}

DateTime MapProductCoin::EndTime() const
{
    const auto config = GameConfig::GetConfig<AdvancedMapRemoteConfig>();
    if (config->HasAutoDiscount(mapId) && IsDiscount()) {
        return NativeDataManager::GetNativeData<VoluntarilyDiscountData>()->upDateDiscountMapIdTime.AddSeconds(
            config->auto_discount_time * 3600.0);
    }
    const auto& offers = config->discount_map_list;
    const auto find = [&](auto condition) {
        return std::find_if(
            offers.begin(), offers.end(), [&](const auto& one) { return one.map_id == mapId && condition(one); });
    };
    auto offer = find([](const auto& one) { return one.DiscountAvailable(); });
    if (offer == offers.end()) {
        offer = find([](const auto&) { return true; });
    }
    return offer == offers.end() ? DateTime() : offer->GetEndTime();
}

} // namespace vistoro
