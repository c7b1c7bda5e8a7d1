#pragma once

#include "data/BonusItem.h"
#include "data/RemoteConfig.h"

#include <vector>

namespace vistoro {

/// The ladder of gift bags, and when levels speak of them.
class GigBagRemoteConfig : public RemoteConfig<GigBagRemoteConfig> {
public:
    static void Describe(engine::Type<GigBagRemoteConfig>& type);

    struct GigBag {
        static void Describe(engine::Type<GigBag>& type);
        std::string code; ///< product id
        int magnifier_count = 0, hourglasses_count = 0, battery_count = 0, compass_count = 0;
        int discounts = 0; ///< percent of the price that is paid
        int level = 0;

        /// What the player gets. Without the new radar batteries are of no use: there are hints instead.
        std::vector<BonusItem> Content() const;
        int GetDiscounts() const { return discounts > 0 && discounts < 100 ? discounts : 100; }
    };
    /// From the cheapest up, without those that this version of the game can't sell; never empty.
    std::vector<GigBag> GetGigBags() const;
    static std::vector<GigBag> DefaultLadder();

    bool FunctionIsOpen() const; ///< for this player
    int GetRefreshTime() const { return refresh_time > 0 ? refresh_time : 3; }

    bool gift_package_switch = true;
    std::vector<GigBag> gig_bags = DefaultLadder();
    int refresh_time = 48; ///< hours of one offer
    int open_function_level = 0; ///< main level
    int pop_circulate_lim = 3; ///< offers in levels, a day
    int recover_time = 14; ///< days until a payer counts as lapsed
    int gift_pop_first = 155; ///< finds that open it at that level
    bool gift_level_auto_pop_enable = false;
    int gift_pop_circulate = 155; ///< finds in a map that bring an offer; many maps have fewer
    int gift_pop_circulate_match = 75; ///< the same for pairs, of which a map has some 30
    bool gift_level_item_enable = false;

    std::string remoteKey() const override { return "gig_bag_remote_config"; }
    void OnInitDefaultValue() override { }

private:
    void OnCheatChangeConfig() override;
};

} // namespace vistoro
