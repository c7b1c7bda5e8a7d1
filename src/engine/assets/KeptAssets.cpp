/*
 * Owns the assets of a run in a map from number to asset. `Keep` hands out the numbers, `Find`
 * looks one up, and assets go either singly or all at once when nobody holds them.
 */
#include "engine/assets/KeptAssets.h"

#include "engine/app/App.h"

#include <vector>

namespace engine {

std::uint64_t KeptAssets::Keep(std::unique_ptr<Asset> asset)
{
    auto& kept = PerRun<KeptAssets>();
    // Counts up before use, so the first number is 1 and 0 belongs to no kept asset.
    const std::uint64_t number = ++kept.last;
    asset->number = number;
    kept.assets.emplace(number, std::move(asset));
    return number;
}

Ref<Asset> KeptAssets::Find(std::uint64_t number)
{
    const auto& assets = PerRun<KeptAssets>().assets;
    const auto found = assets.find(number);
    return found == assets.end() ? nullptr : found->second.get();
}

void KeptAssets::Destroy(std::uint64_t number)
{
    // Out of the map first: an asset may take others along when it goes.
    const auto gone = PerRun<KeptAssets>().assets.extract(number);
}

void KeptAssets::DestroyUnheld()
{
    auto& assets = PerRun<KeptAssets>().assets;
    std::vector<std::unique_ptr<Asset>> unheld;
    do { // what goes may have been the last to hold others
        unheld.clear();
        for (auto entry = assets.begin(); entry != assets.end();) {
            if (entry->second->Holders() == 0) {
                // Moved aside and destroyed only by `clear`, as a destructor may change the map
                // during the walk. If A holds B, the first pass takes A, the second B, and the
                // third finds nothing and ends.
                unheld.push_back(std::move(entry->second));
                entry = assets.erase(entry);
            } else {
                ++entry;
            }
        }
    } while (!unheld.empty());
}

void KeepAsset(std::unique_ptr<Asset> asset)
{
    KeptAssets::Keep(std::move(asset));
}

void DestroyAsset(const Ref<Asset>& asset)
{
    if (asset) {
        KeptAssets::Destroy(KeptAssets::NumberOf(*asset));
    }
}

} // namespace engine
