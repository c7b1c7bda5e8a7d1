#pragma once

#include "content/LevelIndependentAssets.h"

namespace engine {
class Texture;
}

namespace vistoro {

/// A picture that is a file of its own: a thumbnail, a card, or a whole map. It is fetched
/// when somebody first wants to see it, and loaded until somebody unloads it.
class AssetPicture : public engine::Tracked {
public:
    using File = engine::Ref<LevelIndependentAssets>;
    enum class Format { Bundle, PlainImage };
    /// With the file's asset id, by which a list tells late answers apart.
    using Callback = engine::Callback<void(const engine::Ref<engine::Texture>&, const std::string& assetID)>;

    /// `category`: the group of cached pictures that it belongs to.
    AssetPicture(File file, std::string category, Format format = Format::Bundle)
        : file(std::move(file)),
          category(std::move(category)),
          format(format)
    {
    }

    /// Now or later. The callback never comes for a picture that can't be had.
    void Get(Callback callback);
    bool IsLoaded() const { return static_cast<bool>(picture); }
    void Unload(); ///< gone from every screen; the next `Get` loads it again

private:
    void LoadFile(Callback callback);
    void OnLoaded(const engine::Ref<engine::Texture>& texture);

    File file;
    std::string category;
    Format format;
    engine::Ref<engine::Texture> picture;
    bool hasFailed = false; // the last time; no third try, since a damaged file may be one that can't be deleted
    std::vector<Callback> waiting; // for the file to be unpacked
    bool isLoading = false;
};

} // namespace vistoro
