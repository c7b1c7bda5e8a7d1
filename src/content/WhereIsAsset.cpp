#include "content/WhereIsAsset.h"

#include "content/GameAssetMgr.h"
#include "content/NetworkTools.h"
#include "content/ResourceSubstitutionManager.h"
#include "data/NativeDataManager.h"
#include "data/WhereIsItemViewData.h"
#include "engine/render/Texture.h"

namespace vistoro {

WhereIsAsset::WhereIsAsset(File map, File scene, File whereIsBase, File whereIsAdapter)
    : DownloadSet({ std::move(map), std::move(scene), std::move(whereIsBase), std::move(whereIsAdapter) })
{
    WhereIsBase().SetPriority(NetworkTools::LowPriority);
    WhereIsAdapter().SetPriority(NetworkTools::LowPriority);
}

WhereIsCardAsset::WhereIsCardAsset(std::string cardName, File car) : cardName(std::move(cardName)), car(std::move(car))
{
    Car().SetPriority(NetworkTools::LowPriority);
}

void WhereIsCardAsset::TryDownLoad()
{
    if (!IsAvailable()) {
        car->TryDownLoad();
    }
}

void WhereIsCardAsset::GetThumbnailAsset(TextureCallback callback)
{
    if (thumbnail) {
        callback(thumbnail);
    } else if (!car->IsAvailable()) {
        car->OnceSaved({ this, [this, callback = std::move(callback)] { LoadFile(callback); } });
        car->TryDownLoad();
    } else if (car->IsPackageAsset()) {
        const auto keep = [this, callback = std::move(callback)](const engine::Ref<engine::Texture>& texture) {
            thumbnail = texture;
            callback(texture);
        };
        GameAssetMgr::Instance()->LoadAssetAsync<engine::Texture>(car->UsablePath(), { this, keep });
    } else {
        LoadFile(callback);
    }
}

void WhereIsCardAsset::LoadFile(const TextureCallback& callback) const
{
    constexpr const char* Category = "WherelsCard";
    callback(GameAssetMgr::Instance()->GetOrLoadTexture2D(Category, car->UsablePath()));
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
