#include "store/StoreShelves.h"

#include "core/CoreEvents.h"
#include "core/EventMgr.h"
#include "data/CompassConfig.h"
#include "data/GameConfig.h"
#include "data/NewRadarConfig.h"
#include "data/PlayerDataMgr.h"
#include "engine/types/Type.h"
#include "services/FirebaseUtil.h"
#include "services/TalvoSDKService.h"
#include "store/GigBagManager.h"
#include "store/GigBagOffer.h"
#include "store/MainStoreShowConfig.h"
#include "store/ProductCategoryView.h"
#include "store/StorePanels.h"

#include <algorithm>

namespace vistoro {

void StoreShelves::Describe(engine::Type<StoreShelves>& type)
{
    type.Base<Component>();
    type.Field("subscription", &StoreShelves::subscription);
    type.Field("removeAds", &StoreShelves::removeAds);
    type.Field("giftBag", &StoreShelves::giftBag);
    type.Field("shelves", &StoreShelves::shelves);
}

void StoreShelves::Init(bool home, engine::Action action)
{
    isHome = home;
    bought = std::move(action);
    EventMgr::Instance().AddListener<EventSubscriptionRead>({ this, &StoreShelves::OnSubscriptionRead });
    EventMgr::Instance().AddListener<GigBuyEvent>({ this, &StoreShelves::OnGigBuy });
    EventMgr::Instance().AddListener<EventIAPSuccess>({ this, &StoreShelves::OnPurchase });
    EventMgr::Instance().AddListener<OnRestoreSuccess>({ this, &StoreShelves::OnRestored });
    EventMgr::Instance().AddListener<UpdateBannerHeightEvent>({ this, &StoreShelves::OnAdsChanged });
    FirebaseUtil::OnFetchRemoteSuccess().Add({ this, &StoreShelves::Refresh });
    removeAds->Init({ this, &StoreShelves::Refresh });
    const auto& categories = MainStoreShowConfig::Instance()->categorys;
    for (std::size_t i = 0; i < std::min(shelves.size(), categories.size()); ++i) {
        shelves[i]->InitView(categories[i], isHome, bought);
    }
}

void StoreShelves::Open(const std::string& subscriptionCategory)
{
    subscription->Init(subscriptionCategory, { this, &StoreShelves::Refresh });
    Refresh();
}

void StoreShelves::Refresh()
{
    const bool hasOffers = !PlayerDataMgr::Instance().IsNoAD() && !TalvoSDKService::Instance().IsSubscribed();
    subscription->GetObject().SetActive(hasOffers);
    removeAds->GetObject().SetActive(hasOffers);
    subscription->ShowRefreshTxt();
    removeAds->ShowRefreshTxt();
    giftBag->ShowRefresh(isHome, bought);
    // The remote settings may have switched off the radar, and nobody needs batteries then; or the compass.
    const bool hasRadar = GameConfig::GetConfig<NewRadarConfig>()->IsOpenFunction();
    const bool hasCompass = GameConfig::GetConfig<CompassConfig>()->is_open_compass;
    const auto& categories = MainStoreShowConfig::Instance()->categorys;
    for (std::size_t i = 0; i < shelves.size(); ++i) {
        const bool isSold = i < categories.size() && (hasRadar || categories[i].propsType != PropsType::Battery)
            && (hasCompass || categories[i].propsType != PropsType::Compass);
        shelves[i]->GetObject().SetActive(isSold);
        if (isSold) {
            shelves[i]->ShowRefresh();
        }
    }
}

} // namespace vistoro
