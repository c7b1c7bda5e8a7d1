#include "store/StoreTypes.h"

#include "engine/types/Type.h"
#include "store/BannerManager.h"

namespace vistoro {

void RegisterStoreTypes()
{
    engine::TypeRegistry::Register<BannerManager>();
}

} // namespace vistoro
