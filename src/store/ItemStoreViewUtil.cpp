#include "store/ItemStoreViewUtil.h"

#include "core/ViewMgr.h"
#include "data/SROptions.h"
#include "level/LevelManager.h"
#include "services/FirebaseUtil.h"
#include "services/TalvoSDKService.h"
#include "services/analytics/EventForms.h"
#include "store/ItemStoreViews.h"

namespace vistoro {

namespace {

/// As events call it, but all challenges alike.
std::string ModeName(const LevelPlace& place)
{
    return place.gameType == GameType::Challenge ? "challenges" : event_forms::CategoryOf(place);
}

LevelPlace Here()
{
    return LevelManager::Instance()->CurrentPlace();
}

} // namespace

void ItemStoreViewUtil::ShowItemStoreView(PropsType prop, engine::Action closed)
{
    const SROptions& options = SROptions::Current();
    const int remoteStyle = FirebaseUtil::ItemStoreShowStyle();
    const int style =
        options.enableCheatItemStoreStyle ? options.itemStoreShowStyleIndex.value_or(remoteStyle) : remoteStyle;
    const engine::TypeInfo& view = style == 2 ? engine::TypeOf<ItemStoreView2>()
        : style == 3                          ? engine::TypeOf<ItemStoreView3>()
                                              : engine::TypeOf<ItemStoreView1>();
    ViewMgr::Instance()->ShowView(view, { .data = ViewDatas::Of(prop, closed), .failed = closed });
}

std::string ItemStoreViewUtil::GetADCategory(PropsType prop)
{
    const LevelPlace place = Here();
    const std::string kind = prop == PropsType::Magnifier ? "hint" : "hourglasses";
    switch (place.gameType) {
    case GameType::Challenge:
        return event_forms::CategoryOf(place) + "_" + kind;
    case GameType::Coin:
        return (place.eMainType == EMainType::Advanced ? "pre_bonus_" : "coins_") + kind;
    case GameType::None:
        return "none";
    default:
        break;
    }
    if (prop == PropsType::Magnifier) {
        return ModeName(place) + "_hint";
    }
    return prop == PropsType::Battery ? "battery_get" : "none";
}

void ItemStoreViewUtil::InitIAPCategory(PropsType prop)
{
    const LevelPlace place = Here();
    std::string kind = "hint";
    switch (place.gameType) {
    case GameType::FindIt:
    case GameType::Match:
        if (prop == PropsType::Hourglasses) {
            return; // of no use there
        }
        kind = prop == PropsType::Battery ? "battery" : prop == PropsType::Compass ? "compass" : "hint";
        break;
    case GameType::Challenge:
    case GameType::Coin:
        kind = prop == PropsType::Magnifier ? "hint" : "hourglasses";
        break;
    case GameType::Events:
    case GameType::WhereIs:
        break;
    case GameType::None:
        return;
    }
    TalvoSDKService::SetIAPCategory(ModeName(place) + "_" + kind);
}

std::string ItemStoreViewUtil::GetLevelStoreCategory()
{
    return ModeName(Here());
}

std::string ItemStoreViewUtil::GetGiftPackCategory()
{
    const LevelPlace place = Here();
    const std::string mode = place.gameType == GameType::FindIt ? "main" : "match";
    return (place.eMainType == EMainType::Advanced ? "pre_" : "") + mode + "_giftpack";
}

std::string ItemStoreViewUtil::GetLevelSubscriptionCategory()
{
    return Here().gameType == GameType::None ? "home_icon" : GetLevelStoreCategory() + "_store";
}

} // namespace vistoro
