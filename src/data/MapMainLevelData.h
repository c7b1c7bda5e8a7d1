#pragma once

#include "data/FinditLevelFile.h"
#include "data/PlayRecord.h"

#include <map>
#include <memory>
#include <vector>

namespace vistoro {

/// What was found in one map's Find-it level, and where this play has put the things that
/// lie elsewhere every time. It begins anew when the map is passed.
class MapMainLevelData : public PlayRecord<MapMainLevelData> {
public:
    static void Describe(engine::Type<MapMainLevelData>& type);
    static std::shared_ptr<MapMainLevelData> Of(const std::string& mapID, bool isNewData = false);

    std::vector<std::string> findItemID; ///< in the order of finding
    std::vector<LevelItemData> randomItem; ///< with their places
    std::vector<std::string> findAnimationTreasures; ///< of old files: see `IntegrationData`
    int allItemCount = 0; ///< of the map; 0 until the level was opened once

    int FindAllCount() const { return static_cast<int>(findItemID.size()); }
    int GetAllItemCount() const; ///< also for maps that were never opened
    /// How many of each kind were found.
    std::map<std::string, int> FindItemAndCount() const;
    static std::string GetName(const std::string& id); ///< the kind: the id without its last part

    /// Gives a place to each thing that lies elsewhere in every play. Those of an earlier visit stay
    /// where they were, as far as today's file has the thing and the place.
    void PlaceRandomItems(const std::vector<LevelItemData>& movable, const std::vector<Vector2AndInt>& spots);

    /// The level's things may have got other ids since the last play. What was found stays
    /// found; an id that is gone counts for another thing of its kind, or not at all. `newIDs`
    /// leads from the ids of old files to those of today. Saves.
    void IntegrationData(const std::vector<std::string>& levelIDs, const std::map<std::string, std::string>& newIDs);
};

} // namespace vistoro
