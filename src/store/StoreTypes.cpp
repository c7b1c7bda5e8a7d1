#include "store/StoreTypes.h"

#include "engine/types/Type.h"
#include "store/BannerManager.h"
#include "store/CoinClaim.h"
#include "store/IAPConfig.h"
#include "store/IAPLoadingView.h"
#include "store/TestStoreView.h"

namespace vistoro {

void RegisterStoreTypes()
{
    engine::TypeRegistry::Register<BannerManager>();
    engine::TypeRegistry::Register<CoinClaim>();
    engine::TypeRegistry::Register<IAPConfig>();
    engine::TypeRegistry::Register<IAPLoadingView>();
    engine::TypeRegistry::Register<TestStoreView>();
}

} // namespace vistoro
