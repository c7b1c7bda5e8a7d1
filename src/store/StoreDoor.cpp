#include "store/StoreDoor.h"

#include "core/EventMgr.h"
#include "data/GameConfig.h"
#include "data/InterstitialConfig.h"
#include "sdk/TalvoSDK.h"
#include "sdk/TalvoSettings.h"
#include "services/IAPDefine.h"
#include "services/TalvoSDKService.h"
#include "store/ItemStoreViewUtil.h"
#include "store/SubscriptionConfig.h"
#include "store/SubscriptionView.h"

#include <algorithm>

namespace vistoro {

void StoreDoor::OpenProp(PropsType prop, engine::Action closed)
{
    EventMgr::Instance().Raise(StoreVisitEvent(true));
    ItemStoreViewUtil::ShowItemStoreView(prop, [closed = std::move(closed)] {
        EventMgr::Instance().Raise(StoreVisitEvent(false));
        closed();
    });
}

void StoreDoor::OpenSubscription(const std::string& category, engine::Action bought, engine::Action closed)
{
    SubscriptionOffer::Open(category, GameConfig::GetConfig<SubscriptionConfig>()->default_select_sub_prod,
        std::move(bought), std::move(closed));
}

void StoreDoor::BuyNoAds(engine::Action bought)
{
    if (IsNoAdsPending()) {
        TalvoSDKService::IAPBuyPendingTip();
        return;
    }
    TalvoSDKService::Instance().BuyProduct(
        IAPDefine::GetRemoveADName(), [bought = std::move(bought)](const std::string&) {
            TalvoSDKService::IAPBuySuccessTip();
            bought();
        });
}

bool StoreDoor::IsNoAdsSold()
{
    return InterstitialConfig::IsRemoveInter() || IsNoAdsPending();
}

bool StoreDoor::IsNoAdsPending()
{
    return std::ranges::any_of(Talvo::TalvoSettings::Instance().Products, [](const Talvo::ProductSetting& product) {
        return product.Type != Talvo::ProductType::Consumable
            && Talvo::TalvoSDK::IsPurchasePending(product.ProductName);
    });
}

} // namespace vistoro
