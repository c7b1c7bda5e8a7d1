#pragma once

#include "engine/assets/Bundle.h"
#include "engine/types/OrderedMap.h"

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

namespace vistoro {

/// The bundles of the running level: its picture, its scene and what its mode adds. They
/// are loaded together and stay until the level ends.
class AssetBundleMgr {
public:
    using Bundles = std::map<std::string, engine::Ref<engine::Bundle>>; ///< by name
    using SuccessCallback = engine::Callback<void(const Bundles&)>;
    using FailCallback = engine::Callback<void(const std::string& error)>;

    /// Loads the files side by side, without blocking a frame. One that can't be used fails them
    /// all; before that is told, every downloaded file among them that is damaged is deleted, so
    /// that the next try fetches all at once. Unload the last level's bundles first.
    static void LoadAssetBundleAsync(
        engine::OrderedMap<std::string, std::string> paths, SuccessCallback success, FailCallback fail);
    /// Reads and unpacks files of a level that is about to be loaded. Those that it doesn't ask for go again.
    static void OpenAhead(const std::vector<std::string>& paths);
    /// With everything that was loaded from them. A load that still runs ends without a word.
    static void UnloadAllAssetBundles();
    static void AddAssetBundle(const std::string& name, const engine::Ref<engine::Bundle>& bundle);

    /// The bundle in a level file: most are plain, some scrambled. None for anything else.
    /// Any thread.
    static std::optional<std::vector<std::uint8_t>> TryDecrypt(std::vector<std::uint8_t> file, std::uint8_t headKey);
};

} // namespace vistoro
