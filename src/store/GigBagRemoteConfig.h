#pragma once

#include "data/RemoteConfig.h"

#include <vector>

namespace vistoro {

/// The ladder of gift bags.
class GigBagRemoteConfig : public RemoteConfig<GigBagRemoteConfig> {
public:
    static void Describe(engine::Type<GigBagRemoteConfig>& type);

    struct GigBag {
        static void Describe(engine::Type<GigBag>& type);
        std::string code; ///< product id
        int magnifier_count = 0, hourglasses_count = 0, battery_count = 0, compass_count = 0;
        int discounts = 0; ///< percent of the price that is paid
        int level = 0;
    };
    /// So many of each prop.
    static GigBag Tier(int level, const std::string& code, int count)
    {
        return { code, count, count, count, count, 60, level };
    }

    bool gift_package_switch = true;
    std::vector<GigBag> gig_bags { Tier(1, "iapc_giftpack_099", 1), Tier(2, "iapc_giftpack_499", 3),
        Tier(3, "iapc_giftpack_999", 6), Tier(4, "iapc_giftpack_1999", 12), Tier(5, "iapc_giftpack_4999", 30),
        Tier(6, "iapc_giftpack_9999", 60) };
    int refresh_time = 48; ///< hours of one offer
    int open_function_level = 0; ///< main level
    int pop_circulate_lim = 3; ///< offers in levels, a day
    int recover_time = 14; ///< days until a payer counts as lapsed
    int gift_pop_first = 155; ///< finds that open it at that level
    bool gift_level_auto_pop_enable = false;
    int gift_pop_circulate = 155; ///< finds that bring an offer
    int gift_pop_circulate_match = 75;
    bool gift_level_item_enable = false;

    std::string remoteKey() const override { return "gig_bag_remote_config"; }
    void OnInitDefaultValue() override { }
};

} // namespace vistoro
