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

/// One file on its way.
struct Opening {
    bool isDone = false;
    Ref<Bundle> bundle;
    std::string error;
    std::vector<engine::AssetGroup> assets; // of one that was opened ahead
};

struct Registry {
    AssetBundleMgr::Bundles allAssetBunles;
    std::map<std::string, std::shared_ptr<Opening>> ahead; // by path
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

engine::Task<> Open(std::shared_ptr<Opening> opening, std::string name, std::string path)
{
    try {
        engine::Task<Ref<Bundle>> loading = LoadOne(name, path);
        opening->bundle = co_await loading;
    } catch (const std::exception& failure) {
        opening->error = failure.what();
    }
    opening->isDone = true;
}

std::shared_ptr<Opening> Begin(const std::string& name, const std::string& path)
{
    if (const auto ahead = engine::PerRun<Registry>().ahead.extract(path)) {
        return ahead.mapped();
    }
    auto opening = std::make_shared<Opening>();
    CoroutineTools::Instance()->StartRoutine(Open(opening, name, path));
    return opening;
}

engine::Task<> OpenAhead(std::shared_ptr<Opening> opening, std::string path)
{
    engine::Task<> opens = Open(opening, path, path);
    co_await opens;
    if (opening->bundle) {
        opening->assets = { opening->bundle->LoadAll(engine::AssetType::Sprite) };
    }
}

/// What was opened ahead for a level that never came.
engine::Task<> DropAhead()
{
    for (const auto& [path, opening] : std::exchange(engine::PerRun<Registry>().ahead, {})) {
        const engine::Until isDone([opening = opening] { return opening->isDone; });
        co_await isDone;
        Bundle::Unload(opening->bundle, true);
    }
}

/// All files are read side by side, and taken in their order.
engine::Task<> LoadAssetBundles(engine::OrderedMap<std::string, std::string> paths,
    AssetBundleMgr::SuccessCallback success, AssetBundleMgr::FailCallback fail)
{
    const int level = engine::PerRun<Registry>().level;
    std::vector<std::pair<std::string, std::shared_ptr<Opening>>> openings;
    for (const auto& [name, path] : paths) {
        openings.emplace_back(name, Begin(name, path));
    }
    CoroutineTools::Instance()->StartRoutine(DropAhead());
    AssetBundleMgr::Bundles bundles;
    std::string error;
    for (const auto& [name, opening] : openings) {
        const engine::Until isDone([opening = opening] { return opening->isDone; });
        if (!opening->isDone) {
            co_await isDone;
        }
        if (engine::PerRun<Registry>().level != level || !error.empty()) {
            Bundle::Unload(opening->bundle, true);
        } else if (!opening->bundle) {
            error = opening->error;
        } else {
            try {
                AssetBundleMgr::AddAssetBundle(name, opening->bundle);
                bundles[name] = opening->bundle;
            } catch (const std::exception& failure) {
                error = failure.what();
            }
        }
    }
    if (!error.empty() && engine::PerRun<Registry>().level == level) {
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

void AssetBundleMgr::OpenAhead(const std::vector<std::string>& paths)
{
    for (const std::string& path : paths) {
        auto& opening = engine::PerRun<Registry>().ahead[path];
        if (opening == nullptr) {
            opening = std::make_shared<Opening>();
            CoroutineTools::Instance()->StartRoutine(::vistoro::OpenAhead(opening, path));
        }
    }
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
