#include "home/favorites/FavoritesFolderManager.h"

#include "core/GameLog.h"
#include "core/ILUtil.h"
#include "engine/async/MainThread.h"
#include "engine/device/Gallery.h"
#include "engine/device/PhoneServices.h"
#include "engine/render/Texture.h"
#include "home/favorites/PurchaseCollectionResultTip.h"
#include "services/Analytics.h"

namespace vistoro {

using engine::Ref;

namespace {

constexpr const char* Album = "vistoro";
constexpr int Quality = 92; // of the saved picture, in percent

} // namespace

void FavoritesFolderManager::SaveBigImage(const std::string& mapId, const Ref<engine::Texture>& picture,
    const Ref<engine::Object>& parent, EMapDownloadResultFrom from)
{
    if (!picture) {
        return;
    }
    const Save save { mapId, parent, from };
    engine::Permissions::Request(engine::Permission::Gallery,
        { this, [this, save, picture](bool isGranted) { OnPermission(save, picture, isGranted); } });
}

void FavoritesFolderManager::OnPermission(const Save& save, const Ref<engine::Texture>& picture, bool isGranted)
{
    if (!isGranted) {
        Tell(save, MapDownloadResultResult::failure1, "没有开启权限");
        return;
    }
    if (saving || !picture) {
        return; // its screen may have closed meanwhile
    }
    saving = save;
    // Packing a whole picture takes longer than a frame. References stay on this thread.
    engine::ThreadPool::Run([pixels = picture->Read()] {
        const auto file = pixels.IsEmpty() ? std::vector<std::uint8_t>() : pixels.EncodeJpeg(Quality);
        engine::MainThread::Post([file] { FavoritesFolderManager::Instance().OnEncoded(file); });
    });
}

void FavoritesFolderManager::OnEncoded(const std::vector<std::uint8_t>& file)
{
    if (!saving) {
        return; // the game has begun anew
    }
    const std::string name = saving->mapId + ".jpg";
    if (file.empty()) {
        OnSaved(false, name);
    } else {
        engine::Gallery::Save(Album, name, file, { this, &FavoritesFolderManager::OnSaved });
    }
}

void FavoritesFolderManager::OnSaved(bool succeeded, const std::string& path)
{
    const Save save = *std::exchange(saving, {});
    Tell(save, succeeded ? MapDownloadResultResult::success : MapDownloadResultResult::failure2, path);
}

void FavoritesFolderManager::Tell(const Save& save, MapDownloadResultResult result, const std::string& detail)
{
    using Tip = PurchaseCollectionResultTip;
    const bool isSaved = result == MapDownloadResultResult::success;
    GameLog::Log((isSaved ? "保存图片成功:" : "保存图片失败:") + detail);
    Analytics::MapDownloadResult(save.mapId, save.from, result);

    constexpr std::array Texts { "map_download_prompt1", "map_download_prompt3", "map_download_prompt2" };
    Tip::ShowPurchaseCollectionResultTip(isSaved ? Tip::AnimationType::Get : Tip::AnimationType::Fail,
        ILUtil::Translate(Texts.at(static_cast<std::size_t>(result))), save.parent);
}

} // namespace vistoro
