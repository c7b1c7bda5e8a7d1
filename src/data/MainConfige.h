#pragma once

#include "data/LevelData.h"

#include <vector>

namespace vistoro {

/// One list of maps. Its order is the order of the maps in the game.
class MainConfige {
public:
    static void Describe(engine::Type<MainConfige>& type);

    std::vector<LevelData> level_datas; ///< of old files; used when the next one is empty
    std::vector<LevelData> new_level_datas;

    const std::vector<LevelData>& LevelsData() const { return new_level_datas.empty() ? level_datas : new_level_datas; }

    // Null outside the list. A line in the log tells of an unknown map.
    const LevelData* GetLevelData(int index) const;
    const LevelData* GetLevelData(const std::string& mapID) const;
    int GetLevelIndex(const std::string& mapID) const; ///< -1: not in the list
    int GetLevelIndex(const LevelData& level) const; ///< of this very object

    std::string GetLevelIndexText(const LevelData& level) const; ///< "Level 3"
    std::string GetLevelNameText(const LevelData& level) const { return level.GetLevelName(); }
    std::string GetLevelNameText(const std::string& mapId) const; ///< empty for an unknown map
    std::vector<std::string> GetLockMap() const; ///< maps that can't be played yet

    /// A list from outside: drops maps whose names can't be part of a path, and those
    /// that come a second time. Says which.
    void DropUnusable();
};

} // namespace vistoro
