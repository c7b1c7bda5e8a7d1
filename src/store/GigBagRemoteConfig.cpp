#include "store/GigBagRemoteConfig.h"

#include "data/CompassConfig.h"
#include "data/GameConfig.h"
#include "data/GameGlobalData.h"
#include "data/MapMainLevelData.h"
#include "data/NewRadarConfig.h"
#include "data/PlayerDataMgr.h"
#include "engine/types/Type.h"
#include "sdk/TalvoSDK.h"

#include <algorithm>

namespace vistoro {

namespace {

constexpr int MostOfOne = 10'000; // props of a kind in one bag, whatever the settings say

} // namespace

void GigBagRemoteConfig::GigBag::Describe(engine::Type<GigBag>& type)
{
    type.Field("code", &GigBag::code);
    type.Field("magnifier_count", &GigBag::magnifier_count);
    type.Field("hourglasses_count", &GigBag::hourglasses_count);
    type.Field("battery_count", &GigBag::battery_count);
    type.Field("compass_count", &GigBag::compass_count);
    type.Field("discounts", &GigBag::discounts);
    type.Field("level", &GigBag::level);
}

void GigBagRemoteConfig::Describe(engine::Type<GigBagRemoteConfig>& type)
{
    type.Attribute(RemoteConfigAttribute());
    type.Field("gift_package_switch", &GigBagRemoteConfig::gift_package_switch);
    type.Field("gig_bags", &GigBagRemoteConfig::gig_bags);
    type.Field("refresh_time", &GigBagRemoteConfig::refresh_time).Range(0, 8760);
    type.Field("open_function_level", &GigBagRemoteConfig::open_function_level);
    type.Field("pop_circulate_lim", &GigBagRemoteConfig::pop_circulate_lim);
    type.Field("recover_time", &GigBagRemoteConfig::recover_time);
    type.Field("gift_pop_first", &GigBagRemoteConfig::gift_pop_first);
    type.Field("gift_level_auto_pop_enable", &GigBagRemoteConfig::gift_level_auto_pop_enable);
    type.Field("gift_pop_circulate", &GigBagRemoteConfig::gift_pop_circulate);
    type.Field("gift_pop_circulate_match", &GigBagRemoteConfig::gift_pop_circulate_match);
    type.Field("gift_level_item_enable", &GigBagRemoteConfig::gift_level_item_enable);
}

std::vector<GigBagRemoteConfig::GigBag> GigBagRemoteConfig::GetGigBags() const
{
    std::vector<GigBag> bags = gig_bags;
    std::erase_if(bags, [](const GigBag& bag) { return !Talvo::TalvoSDK::GetProductInfo(bag.code); });
    return bags.empty() ? DefaultLadder() : bags;
}

std::vector<GigBagRemoteConfig::GigBag> GigBagRemoteConfig::DefaultLadder()
{
    const auto tier = [](int level, const char* code, int count) {
        return GigBag { code, count, count, count, count, 60, level };
    };
    return { tier(1, "iapc_giftpack_099", 1), tier(2, "iapc_giftpack_499", 3), tier(3, "iapc_giftpack_999", 6),
        tier(4, "iapc_giftpack_1999", 12), tier(5, "iapc_giftpack_4999", 30), tier(6, "iapc_giftpack_9999", 60) };
}

std::vector<BonusItem> GigBagRemoteConfig::GigBag::Content() const
{
    const bool hasBatteries = GameConfig::GetConfig<NewRadarConfig>()->IsOpenFunction();
    const bool hasCompasses = GameConfig::GetConfig<CompassConfig>()->is_open_compass;
    const auto sane = [](int count) { return std::clamp(count, 0, MostOfOne); };
    const int batteries = sane(battery_count), compasses = sane(compass_count);
    const int instead = (hasBatteries ? 0 : batteries) + (hasCompasses ? 0 : compasses);
    std::vector<BonusItem> content { { PropsType::Magnifier, sane(magnifier_count) + instead },
        { PropsType::Battery, hasBatteries ? batteries : 0 }, { PropsType::Compass, hasCompasses ? compasses : 0 },
        { PropsType::Hourglasses, sane(hourglasses_count) } };
    std::erase_if(content, [](const BonusItem& item) { return item.num == 0; });
    return content;
}

bool GigBagRemoteConfig::FunctionIsOpen() const
{
    const PlayerData& player = *PlayerDataMgr::Instance().playerData;
    const int passed = player.GetPlayerUnlockLevel();
    if (!gift_package_switch || passed != open_function_level) {
        return gift_package_switch && passed > open_function_level;
    }
    const std::string map = GameGlobalData::Instance().GetViewMapID(EMainType::Free, player.GetMainLevel());
    if (map.empty()) { // the lists of maps are still on their way
        return false;
    }
    return player.GetMapPassCount(ELevelType::Find_It, map) > 1
        || MapMainLevelData::Of(map)->FindAllCount() >= gift_pop_first;
}

void GigBagRemoteConfig::OnCheatChangeConfig()
{
    gift_package_switch = true;
    open_function_level = 0;
}

} // namespace vistoro
