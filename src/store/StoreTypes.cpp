#include "store/StoreTypes.h"

#include "engine/types/Type.h"
#include "store/BannerManager.h"
#include "store/BigLevelViewItem.h"
#include "store/CoinClaim.h"
#include "store/CoinPrice.h"
#include "store/GigBagOffer.h"
#include "store/GigBagTipView.h"
#include "store/IAPConfig.h"
#include "store/IAPLoadingView.h"
#include "store/ItemStoreViews.h"
#include "store/LevelStoreView.h"
#include "store/MainStoreShowConfig.h"
#include "store/NoAdsName.h"
#include "store/NoadsPopupView.h"
#include "store/ProductCategoryView.h"
#include "store/StoreCells.h"
#include "store/StorePanels.h"
#include "store/StoreShelves.h"
#include "store/SubscriptionRewards.h"
#include "store/SubscriptionView.h"
#include "store/TestStoreView.h"
#include "store/ads/ADButton.h"
#include "store/ads/ADLoadingView.h"
#include "store/ads/ADTipView.h"
#include "store/ads/ADWait.h"
#include "store/ads/ConsentView.h"
#include "store/ads/TestAds.h"

namespace vistoro {

void RegisterStoreTypes()
{
    engine::TypeRegistry::Register<BannerManager>();
    engine::TypeRegistry::Register<CoinClaim>();
    engine::TypeRegistry::Register<CoinPrice>();
    engine::TypeRegistry::Register<CoinProductItem>();
    engine::TypeRegistry::Register<FreeProductItem>();
    engine::TypeRegistry::Register<GigBagOffer>();
    engine::TypeRegistry::Register<BigProductsView>();
    engine::TypeRegistry::Register<ItemStoreGiftPackView>();
    engine::TypeRegistry::Register<GigBagTipView>();
    engine::TypeRegistry::Register<BigLevelViewItem>();
    engine::TypeRegistry::Register<IAPConfig>();
    engine::TypeRegistry::Register<IAPLoadingView>();
    engine::TypeRegistry::Register<ItemFreeStoreView>();
    engine::TypeRegistry::Register<ItemStoreView>();
    engine::TypeRegistry::Register<ItemStoreView1>();
    engine::TypeRegistry::Register<ItemStoreView2>();
    engine::TypeRegistry::Register<ItemStoreView3>();
    engine::TypeRegistry::Register<LevelStoreView>();
    engine::TypeRegistry::Register<MainStoreShowConfig>();
    engine::TypeRegistry::Register<NoAdsName>();
    engine::TypeRegistry::Register<NoadsPopupView>();
    engine::TypeRegistry::Register<ProductCategoryView>();
    engine::TypeRegistry::Register<ProductItem>();
    engine::TypeRegistry::Register<StoreRemoveAdsPanel>();
    engine::TypeRegistry::Register<StoreShelves>();
    engine::TypeRegistry::Register<StoreSubscriptionPanel>();
    engine::TypeRegistry::Register<SubscriptionCoinPopupView>();
    engine::TypeRegistry::Register<SubscriptionMonthReward>();
    engine::TypeRegistry::Register<SubscriptionOffer>();
    engine::TypeRegistry::Register<SubscriptionPopView>();
    engine::TypeRegistry::Register<SubscriptionProductItem>();
    engine::TypeRegistry::Register<SubscriptionView>();
    engine::TypeRegistry::Register<TestStoreView>();
    engine::TypeRegistry::Register<ADButton>();
    engine::TypeRegistry::Register<ADLoadingView>();
    engine::TypeRegistry::Register<ADTipView>();
    engine::TypeRegistry::Register<ADWait>();
    engine::TypeRegistry::Register<ConsentView>();
    engine::TypeRegistry::Register<TestAds>();
}

} // namespace vistoro
