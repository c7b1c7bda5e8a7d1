#include "store/CoinPrice.h"

#include "core/CoreEvents.h"
#include "core/EventMgr.h"
#include "core/ILUtil.h"
#include "core/TipView.h"
#include "data/GameConfig.h"
#include "data/PlayerDataMgr.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "services/TalvoSDKService.h"
#include "store/MainStoreShowConfig.h"
#include "store/SubscriptionConfig.h"

namespace vistoro {

namespace {

std::string CategoryOf(PropsType prop)
{
    switch (prop) {
    case PropsType::Magnifier:
        return "hint";
    case PropsType::Hourglasses:
        return "hourglasses";
    case PropsType::Battery:
        return "battery";
    case PropsType::Compass:
        return "compass";
    case PropsType::Coin:
        break;
    }
    return {};
}

} // namespace

void CoinPrice::Describe(engine::Type<CoinPrice>& type)
{
    type.Base<Component>();
    type.Field("price", &CoinPrice::price);
    type.Field("fullPrice", &CoinPrice::fullPrice);
}

int CoinPrice::Reduced(int fullPrice)
{
    return fullPrice * GameConfig::GetConfig<SubscriptionConfig>()->discount / 100;
}

void CoinPrice::OnCreate()
{
    EventMgr::Instance().AddListener<EventSubscriptionRead>({ this, &CoinPrice::OnSubscriptionRead });
}

void CoinPrice::OnSubscriptionRead(const EventSubscriptionRead&)
{
    if (prop != PropsType {}) {
        Show(prop);
    }
}

void CoinPrice::Show(PropsType value)
{
    prop = value;
    const StoreProductCategory* category = MainStoreShowConfig::Instance()->Find(prop);
    const int full = category ? category->exchange_cost : 0;
    const bool isSubscribed = TalvoSDKService::Instance().IsSubscribed();
    cost = isSubscribed ? Reduced(full) : full;
    price->SetText(std::to_string(cost));
    fullPrice->SetText(std::to_string(full));
    fullPrice->GetObject().SetActive(cost < full);
}

bool CoinPrice::Buy() const
{
    PlayerDataMgr& player = PlayerDataMgr::Instance();
    if (player.Coin() < cost) {
        TipUtil::ShowTip(ILUtil::Translate("coin_not_enough"));
        return false;
    }
    return player.ChangeTogether([&](PlayerData&) {
        player.CostCoin(CategoryOf(prop), cost);
        player.GetBonus(BonusItem(prop, 1), PlayerDataMgr::GetItemType::coin_buy, "exchange", true);
    });
}

} // namespace vistoro
