#include "home/HomeTypes.h"

#include "engine/types/Type.h"
#include "home/BackgroundView.h"
#include "home/HomePage.h"
#include "home/RestoreProgressManager.h"
#include "home/RestoreProgressView.h"
#include "home/favorites/PurchaseCollectionResultTip.h"
#include "home/finished/CollectPicturesView.h"
#include "home/finished/FinishedPicture.h"
#include "home/finished/NewPictureView.h"
#include "home/finished/PassLevelRewardView.h"

namespace vistoro {

void RegisterHomeTypes()
{
    engine::TypeRegistry::Register<BackgroundView>();
    engine::TypeRegistry::Register<HomePage>();
    engine::TypeRegistry::Register<RestoreProgressView>();
    engine::TypeRegistry::Register<RestoreProgressManager>();

    engine::TypeRegistry::Register<FinishedPicture>();
    engine::TypeRegistry::Register<NewPictureView>();
    engine::TypeRegistry::Register<PassLevelRewardView>();
    engine::TypeRegistry::Register<CollectPicturesView>();
    engine::TypeRegistry::Register<PurchaseCollectionResultTip>();
}

} // namespace vistoro
