#include "content/AssetPicture.h"

#include "content/GameAssetMgr.h"
#include "content/PackageConfig.h"
#include "engine/render/Texture.h"

namespace vistoro {

void AssetPicture::Get(Callback callback)
{
    if (picture) {
        callback(picture, file->AssetID());
    } else if (!file->IsAvailable()) {
        file->OnceSaved({ this, [this, callback = std::move(callback)] { LoadFile(callback); } });
        file->TryDownLoad();
    } else if (file->IsPackageAsset()) {
        const auto keep = [this, callback = std::move(callback)](const engine::Ref<engine::Texture>& texture) {
            picture = texture;
            callback(picture, file->AssetID());
        };
        GameAssetMgr::Instance()->LoadAssetAsync<engine::Texture>(
            PackageConfig::PictureAddress(file->UsablePath()), { this, keep });
    } else {
        LoadFile(callback);
    }
}

void AssetPicture::LoadFile(const Callback& callback)
{
    picture = GameAssetMgr::Instance()->LoadPicture(category, file->UsablePath());
    if (picture) {
        callback(picture, file->AssetID());
    } else if (!file->IsAvailable() && !std::exchange(hasComeAnew, true)) {
        Get(callback); // it was damaged and has been deleted
    }
}

void AssetPicture::Unload()
{
    if (picture) {
        GameAssetMgr::Instance()->UnloadAssetBundleAssetBundle(category, file->UsablePath(), true);
    }
}

} // namespace vistoro
