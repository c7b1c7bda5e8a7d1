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
        file->TryMoveForward(); // its place on the screen is empty
    } else if (file->IsPackageAsset()) {
        const auto keep = [this, callback = std::move(callback)](const engine::Ref<engine::Texture>& texture) {
            picture = texture;
            callback(picture, file->AssetID());
        };
        GameAssetMgr::Instance()->LoadShippedPicture(
            category, PackageConfig::PictureAddress(file->UsablePath()), { this, keep });
    } else {
        LoadFile(callback);
    }
}

void AssetPicture::LoadFile(Callback callback)
{
    waiting.push_back(std::move(callback));
    if (std::exchange(isLoading, true)) {
        return;
    }
    const GameAssetMgr::PictureCallback loaded(this, &AssetPicture::OnLoaded);
    if (format == Format::PlainImage) {
        GameAssetMgr::Instance()->AsyncGetOrLoadTexture2D(category, file->UsablePath(), loaded);
    } else {
        GameAssetMgr::Instance()->LoadPictureLater(category, file->UsablePath(), loaded);
    }
}

void AssetPicture::OnLoaded(const engine::Ref<engine::Texture>& texture)
{
    isLoading = false;
    picture = texture;
    const std::vector<Callback> callbacks = std::exchange(waiting, {});
    if (callbacks.empty()) {
        Unload(); // nobody wants it any more
        return;
    }
    // A damaged file has been deleted, and everybody gets it anew. Otherwise its whole category was
    // unloaded meanwhile, and only those who still exist ask again.
    const bool triesAgain = !picture && !hasFailed, wasDamaged = !file->IsAvailable();
    hasFailed = !picture;
    for (const Callback& callback : callbacks) {
        if (picture) {
            callback(picture, file->AssetID());
        } else if (triesAgain && (wasDamaged || callback.IsAlive())) {
            Get(callback);
        }
    }
}

void AssetPicture::Unload()
{
    waiting.clear();
    if (picture) {
        GameAssetMgr::Instance()->UnloadAssetBundleAssetBundle(category, file->UsablePath(), true);
    }
}

} // namespace vistoro
