#include "content/AssetBundleMgr.h"

#include "content/DownloadCache.h"
#include "content/FileCheck.h"
#include "content/HTXOR.h"
#include "core/CoroutineTools.h"
#include "engine/app/App.h"
#include "engine/app/Log.h"
#include "engine/storage/Files.h"
#include "services/FirebaseUtil.h"

#include <algorithm>

namespace vistoro {

using engine::Bundle;
using engine::Ref;
using Bytes = std::vector<std::uint8_t>;

namespace {

constexpr std::ptrdiff_t MarkLength = 4; ///< zeros before a scrambled bundle

struct Registry {
    AssetBundleMgr::Bundles allAssetBunles;
    int level = 0; ///< counts up when the bundles are unloaded: loads that began before are over
};

/// A file that can't be read just now may be sound: it stays.
engine::Task<> DeleteDamaged(engine::OrderedMap<std::string, std::string> paths)
{
    for (const auto& [name, path] : paths) {
        const engine::OnThread checking(
            [path = path, check = FileChecks::LevelBundle()] { check(engine::Files::ReadBytes(path)); });
        try {
            co_await checking;
        } catch (const engine::FormatFailure&) {
            DownloadCache::Delete(path);
        } catch (const std::exception& failure) {
            engine::Log::Error(failure.what());
        }
    }
}

/// Raises what went wrong, in the words that the failure callback gets.
engine::Task<Ref<Bundle>> LoadOne(std::string name, std::string path)
{
    engine::Task<Bytes> reading = engine::Files::ReadBytesLater(path);
    Bytes file = co_await reading;
    std::optional<Bytes> content = AssetBundleMgr::TryDecrypt(std::move(file), HTXOR::HKey());
    if (!content) {
        throw engine::FormatFailure("数据异常");
    }
    engine::Task<Ref<Bundle>> loading = Bundle::Load(std::move(*content), path);
    const Ref<Bundle> bundle = co_await loading;
    if (!bundle) {
        FirebaseUtil::LogMessage("Failed to load AssetBundle!" + path);
        throw engine::FormatFailure("Failed load AssetBundle!" + name);
    }
    co_return bundle;
}

engine::Task<> LoadAssetBundles(engine::OrderedMap<std::string, std::string> paths,
    AssetBundleMgr::SuccessCallback success, AssetBundleMgr::FailCallback fail)
{
    const int level = engine::PerRun<Registry>().level;
    AssetBundleMgr::Bundles bundles;
    std::string error;
    try {
        for (const auto& [name, path] : paths) {
            engine::Task<Ref<Bundle>> loading = LoadOne(name, path);
            const Ref<Bundle> bundle = co_await loading;
            if (engine::PerRun<Registry>().level != level) {
                Bundle::Unload(bundle, true);
                co_return;
            }
            AssetBundleMgr::AddAssetBundle(name, bundle);
            bundles[name] = bundle;
        }
    } catch (const std::exception& failure) {
        error = failure.what();
    }
    if (!error.empty()) {
        engine::Task<> deleting = DeleteDamaged(paths);
        co_await deleting;
    }
    if (engine::PerRun<Registry>().level != level) {
        co_return;
    }
    if (error.empty()) {
        success(bundles);
    } else {
        engine::Log::Error(error);
        fail(error);
    }
}

} // namespace

void AssetBundleMgr::LoadAssetBundleAsync(
    engine::OrderedMap<std::string, std::string> paths, SuccessCallback success, FailCallback fail)
{
    CoroutineTools::Instance()->StartRoutine(LoadAssetBundles(std::move(paths), std::move(success), std::move(fail)));
}

void AssetBundleMgr::UnloadAllAssetBundles()
{
    ++engine::PerRun<Registry>().level;
    for (const auto& [name, bundle] : std::exchange(engine::PerRun<Registry>().allAssetBunles, {})) {
        Bundle::Unload(bundle, true);
    }
}

void AssetBundleMgr::AddAssetBundle(const std::string& name, const Ref<Bundle>& bundle)
{
    if (!engine::PerRun<Registry>().allAssetBunles.emplace(name, bundle).second) {
        throw engine::ArgumentFailure("The bundles of the last level are still loaded", "name");
    }
}

std::optional<Bytes> AssetBundleMgr::TryDecrypt(Bytes file, std::uint8_t headKey)
{
    const auto markEnd = file.begin() + std::min<std::ptrdiff_t>(MarkLength, std::ssize(file));
    if (std::any_of(file.begin(), markEnd, [](std::uint8_t byte) { return byte != 0; })) {
        return file;
    }
    if (file.size() < MarkLength) {
        return {};
    }
    engine::Log::Info("加密文件");
    file.erase(file.begin(), markEnd);
    return HTXOR::Decrypt(std::move(file), headKey, 0); // the end is never scrambled
}

} // namespace vistoro
