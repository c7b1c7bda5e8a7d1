#pragma once

#include "data/RemoteConfig.h"
#include "engine/types/DateTime.h"

#include <map>
#include <optional>
#include <vector>

namespace vistoro {

/// What a premium map costs now. Ask at every use: offers begin and end.
struct MapProductCoin {
    std::string mapId;
    int originalCost = 0; ///< coins

    bool IsDiscount() const { return DiscountCost().has_value(); }
    /// For whoever asks for many maps: `AutoDiscountMap` is looked up once.
    bool IsDiscount(const std::string& autoDiscountMap) const { return DiscountCost(autoDiscountMap).has_value(); }
    int Cost() const { return DiscountCost().value_or(originalCost); } ///< coins
    double DiscountRate() const; ///< percent saved
    engine::DateTime EndTime() const; ///< of the running discount; else of the map's first one, or none

private:
    std::optional<int> DiscountCost() const;
    std::optional<int> DiscountCost(const std::string& autoDiscountMap) const;
};

/// Prices and discounts of the premium maps.
class AdvancedMapRemoteConfig : public RemoteConfig<AdvancedMapRemoteConfig> {
public:
    static void Describe(engine::Type<AdvancedMapRemoteConfig>& type);

    struct Product {
        static void Describe(engine::Type<Product>& type);
        const std::string& GetProductID() const { return android_id; }

        std::string map_id, name, android_id, ios_id;
        float price = 0;
    };
    /// A discount for one map at a time of its own.
    struct CoinProduct {
        static void Describe(engine::Type<CoinProduct>& type);
        bool DiscountAvailable() const;
        engine::DateTime GetEndTime() const; ///< none when it can't be read

        std::string map_id;
        float discount = 0; ///< percent of the price that is paid
        std::string start_time, end_time; ///< "yyyyMMddTHHmmss", local
    };

    int premium_map_default_coin = 5000;
    int premium_unlock = 0; ///< main level from which maps may be bought on their cards
    Product default_product { "default", "iapc_premiummap_499", "zq.a.iapc.premiummap.499", "zq.i.iapc.premiummap.499",
        4.99f };
    std::vector<Product> products; ///< of maps that have their own
    std::map<std::string, int> default_coin_map_list; ///< prices of single maps; always empty
    std::vector<std::string> not_auto_discount_map_list;
    int auto_discount_time = 10; ///< hours of each map's turn
    int auto_discount = 70; ///< percent of the price that is paid
    std::vector<CoinProduct> discount_map_list; ///< for maps that have no turn
    std::vector<std::string> premium_iap_free; ///< maps for coins only

    std::string GetProductName(const std::string& mapId) const;
    MapProductCoin GetMapProductCoin(const std::string& mapId) const;
    bool HasAutoDiscount(const std::string& mapId) const;
    std::string AutoDiscountMap() const; ///< whose turn it is
    std::map<std::string, int> DiscountCosts() const; ///< of all maps that are cheaper now

    std::string remoteKey() const override { return "advanced_map_remote_config"; }
    void OnInitDefaultValue() override { }
    void OnFetchConfigSuccess() override; ///< tells of discounts that can't apply
};

} // namespace vistoro
