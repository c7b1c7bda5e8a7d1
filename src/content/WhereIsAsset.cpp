#include "content/WhereIsAsset.h"

#include "content/NetworkTools.h"
#include "content/ResourceSubstitutionManager.h"
#include "data/NativeDataManager.h"
#include "data/WhereIsItemViewData.h"

namespace vistoro {

WhereIsAsset::WhereIsAsset(File map, File scene, File whereIsBase, File whereIsAdapter)
    : DownloadSet({ std::move(map), std::move(scene), std::move(whereIsBase), std::move(whereIsAdapter) })
{
    WhereIsBase().SetPriority(NetworkTools::LowPriority);
    WhereIsAdapter().SetPriority(NetworkTools::LowPriority);
}

WhereIsCardAsset::WhereIsCardAsset(std::string cardName, File car)
    : cardName(std::move(cardName)),
      car(car),
      thumbnail(car, "WherelsCard", AssetPicture::Format::PlainImage)
{
    Car().SetPriority(NetworkTools::LowPriority);
}

void WhereIsCardAsset::TryDownLoad()
{
    if (!IsAvailable()) {
        car->TryDownLoad();
    }
}

void WhereIsCardAsset::TryDownLoadAllShowWhereIsCardAsset()
{
    for (const std::string& name : NativeDataManager::GetNativeData<WhereIsItemViewData>()->GetShowCard()) {
        if (const auto card = ResourceSubstitutionManager::Instance().GetCardAssets(name)) {
            card->TryDownLoad();
        }
    }
}

} // namespace vistoro
