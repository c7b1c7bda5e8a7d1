#include "store/StoreTypes.h"

#include "engine/types/Type.h"
#include "store/BannerManager.h"
#include "store/CoinClaim.h"
#include "store/IAPConfig.h"
#include "store/IAPLoadingView.h"
#include "store/TestStoreView.h"
#include "store/ads/ADButton.h"
#include "store/ads/ADLoadingView.h"
#include "store/ads/ADTipView.h"
#include "store/ads/ConsentView.h"
#include "store/ads/TestAds.h"

namespace vistoro {

void RegisterStoreTypes()
{
    engine::TypeRegistry::Register<BannerManager>();
    engine::TypeRegistry::Register<CoinClaim>();
    engine::TypeRegistry::Register<IAPConfig>();
    engine::TypeRegistry::Register<IAPLoadingView>();
    engine::TypeRegistry::Register<TestStoreView>();
    engine::TypeRegistry::Register<ADButton>();
    engine::TypeRegistry::Register<ADLoadingView>();
    engine::TypeRegistry::Register<ADTipView>();
    engine::TypeRegistry::Register<ConsentView>();
    engine::TypeRegistry::Register<TestAds>();
}

} // namespace vistoro
