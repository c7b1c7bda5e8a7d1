#pragma once

#include "content/MapAsset.h"
#include "core/Singleton.h"

#include <map>
#include <memory>

namespace vistoro {

/// Knows the files of every level, by map and mode.
class ResourceSubstitutionManager : public Singleton<ResourceSubstitutionManager> {
public:
    /// The files of a map's Find-it level. None, with a line in the log, for a map
    /// that is on no list.
    engine::Ref<MapAsset> GetMapAsset(const std::string& mapId);

private:
    std::map<std::string, std::unique_ptr<MapAsset>> mapAssets;
};

} // namespace vistoro
