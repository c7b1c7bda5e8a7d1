/*
 * Opens containers as bundles, keeps them in a per-run list until they are unloaded, and answers
 * requests for their content through the shelf each one owns. The ways in differ in where the
 * container is read and how much of it is checked, but all end in `Open`. A container that can't
 * be read raises a failure, which becomes one error line and an empty reference, except in
 * `Check`, which lets it through.
 */
#include "engine/assets/Bundle.h"

#include "engine/app/App.h"
#include "engine/app/Log.h"
#include "engine/assets/AssetShelf.h"
#include "engine/types/Failure.h"

namespace engine {

namespace {

/// Open bundles hold themselves: closing one is up to whoever opened it.
struct OpenBundles {
    std::vector<Ref<Bundle>> all;
};

void LogUnusable(const std::string& source, const std::exception_ptr& failure)
{
    Log::Error("The bundle '" + source + "' cannot be opened: " + DescribeFailure(failure));
}

} // namespace

// Defined here, where `AssetShelf` is a complete type, as its `unique_ptr` needs for destruction.
Bundle::Bundle() = default;
Bundle::~Bundle() = default;

Ref<Bundle> Bundle::Open(std::shared_ptr<const Container> container)
{
    std::unique_ptr<Bundle> bundle(new Bundle);
    // The name must be read before the container is moved into the shelf.
    bundle->SetName(container->GetManifest().name);
    bundle->shelf = std::make_unique<AssetShelf>(std::move(container), bundle.get());
    const Ref<Bundle> opened = KeepAsset(std::move(bundle));
    PerRun<OpenBundles>().all.push_back(opened);
    return opened;
}

Ref<Bundle> Bundle::FromMemory(std::vector<std::uint8_t> data, std::string source)
{
    try {
        return Open(std::make_shared<Container>(std::move(data), source));
    } catch (...) {
        LogUnusable(source, std::current_exception());
        return {};
    }
}

Ref<Bundle> Bundle::FromFile(const std::string& path, std::int64_t offset)
{
    try {
        return Open(std::make_shared<Container>(path, offset));
    } catch (...) {
        LogUnusable(path, std::current_exception());
        return {};
    }
}

Task<Ref<Bundle>> Bundle::Load(std::vector<std::uint8_t> data, std::string source)
{
    // The lambda's captures are const, so the bytes sit behind a shared pointer to be moved out
    // instead of copied. `container` brings the result back the same way.
    const auto bytes = std::make_shared<std::vector<std::uint8_t>>(std::move(data));
    const auto container = std::make_shared<std::shared_ptr<const Container>>();
    const OnThread opening([=] {
        const auto opened = std::make_shared<Container>(std::move(*bytes), source);
        opened->Check();
        *container = opened;
    });
    try {
        co_await opening;
    } catch (...) {
        LogUnusable(source, std::current_exception());
        co_return Ref<Bundle>();
    }
    // Left until after the await, because `Open` changes the run's list of bundles, which the
    // thread's work doesn't touch.
    co_return Open(std::move(*container));
}

void Bundle::Check(std::vector<std::uint8_t> data)
{
    Container(std::move(data), "data").Check();
}

Ref<Asset> Bundle::Find(std::string_view name, AssetType type)
{
    return shelf->Get(name, type);
}

bool Bundle::Contains(std::string_view name) const
{
    return shelf->HasAny(name);
}

std::vector<Ref<Asset>> Bundle::All(AssetType type)
{
    std::vector<Ref<Asset>> found;
    for (const std::string& name : shelf->List(type, {})) {
        // A damaged asset is skipped, so the result can be shorter than the list of names.
        if (Ref<Asset> asset = shelf->Get(name, type)) {
            found.push_back(std::move(asset));
        }
    }
    return found;
}

AssetGroup Bundle::LoadAll(AssetType type)
{
    std::vector<AssetLoad> loads;
    for (std::string& name : shelf->List(type, {})) {
        // Unlike `All`, this keeps a damaged asset in the group, as a load that ends without
        // success.
        loads.push_back(Load(std::move(name), type));
    }
    return AssetGroup(std::move(loads));
}

std::vector<std::string> Bundle::SceneNames() const
{
    return shelf->List(AssetType::Scene, {});
}

void Bundle::Unload(const Ref<Bundle>& bundle, bool assets)
{
    if (!bundle) {
        return;
    }
    if (assets) {
        // Comes first, since the shelf belongs to the bundle that is destroyed below. Loads still
        // running from it find their bundle reference empty and end without a result or an error
        // line.
        bundle->shelf->DestroyAssets();
    }
    const Ref<Asset> closing = bundle; // the caller's reference may lie in the list
    std::erase(PerRun<OpenBundles>().all, bundle);
    DestroyAsset(closing);
}

} // namespace engine
