#include "store/StoreTypes.h"

#include "engine/types/Type.h"
#include "store/BannerManager.h"
#include "store/CoinClaim.h"

namespace vistoro {

void RegisterStoreTypes()
{
    engine::TypeRegistry::Register<BannerManager>();
    engine::TypeRegistry::Register<CoinClaim>();
}

} // namespace vistoro
