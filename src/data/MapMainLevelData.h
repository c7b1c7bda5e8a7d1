#pragma once

#include "data/NativeDataBase.h"

#include <memory>
#include <vector>

namespace vistoro {

/// What was found in one map's Find-it level.
class MapMainLevelData : public NativeDataBase<MapMainLevelData> {
public:
    static void Describe(engine::Type<MapMainLevelData>& type);
    static std::shared_ptr<MapMainLevelData> Of(const std::string& mapID);

    std::vector<std::string> findItemID; ///< in the order of finding
    int allItemCount = 0; ///< of the map; 0 until the level was opened once

    int FindAllCount() const { return static_cast<int>(findItemID.size()); }
};

} // namespace vistoro
