#pragma once

#include "core/Singleton.h"
#include "engine/types/Ref.h"
#include "services/analytics/EventKinds.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace engine {
class Object;
class Texture;
} // namespace engine

namespace vistoro {

/// Puts finished pictures into the user's own gallery, one at a time.
class FavoritesFolderManager : public Singleton<FavoritesFolderManager>, public engine::Tracked {
public:
    using EMapDownloadResultFrom = EventKinds::EMapDownloadResultFrom;

    /// The result shows as a tip on this object and goes to analytics. Nothing happens without a
    /// picture, or while another one is being saved.
    void SaveBigImage(const std::string& mapId, const engine::Ref<engine::Texture>& picture,
        const engine::Ref<engine::Object>& parent, EMapDownloadResultFrom from);

private:
    struct Save {
        std::string mapId;
        engine::Ref<engine::Object> parent; ///< may have gone when the answer comes
        EMapDownloadResultFrom from {};
    };
    using MapDownloadResultResult = EventKinds::MapDownloadResultResult;

    void OnPermission(const Save& save, const engine::Ref<engine::Texture>& picture, bool isGranted);
    void OnEncoded(const std::vector<std::uint8_t>& file); ///< empty: it could not be packed
    void OnSaved(bool succeeded, const std::string& path);
    static void Tell(const Save& save, MapDownloadResultResult result, const std::string& detail);

    std::optional<Save> saving; ///< the one that runs
};

} // namespace vistoro
