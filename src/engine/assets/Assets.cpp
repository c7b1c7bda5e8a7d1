#include "engine/assets/Assets.h"

#include "engine/app/App.h"

#include <algorithm>
#include <vector>

namespace engine {

namespace {

struct AssetState {
    std::vector<std::unique_ptr<Asset>> kept;
};

} // namespace

void KeepAsset(std::unique_ptr<Asset> asset)
{
    PerRun<AssetState>().kept.push_back(std::move(asset));
}

void DestroyAsset(const Ref<Asset>& asset)
{
    std::erase_if(PerRun<AssetState>().kept, [&](const auto& kept) { return asset == kept.get(); });
}

struct AssetLoadState { };
bool AssetLoad::IsDone() const
{
    return true;
}
Ref<Asset> AssetLoad::Result() const
{
    return {};
}
void WaitFor(Run& run, std::coroutine_handle<> task, const AssetLoad& wait)
{
    WaitFor(run, task, Until([wait] { return wait.IsDone(); }));
}
AssetLoad Assets::Load(std::string, AssetType)
{
    return {};
}
Ref<Asset> Assets::LoadNow(std::string_view, AssetType)
{
    return {};
}
bool Assets::Has(std::string_view, AssetType)
{
    return false;
}

} // namespace engine
