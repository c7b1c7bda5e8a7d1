#pragma once

#include "data/NativeDataBase.h"

#include <memory>
#include <vector>

namespace vistoro {

enum class EFindTreasureType {
    Normal = 0,
    Special = 1, ///< the time quest has asked for it
};

/// How far one map's perfect quest has got: it goes on where the player left it.
class ContinuousTaskLevelData : public NativeDataBase<ContinuousTaskLevelData> {
public:
    static void Describe(engine::Type<ContinuousTaskLevelData>& type);
    static std::shared_ptr<ContinuousTaskLevelData> Of(const std::string& mapId);

    std::vector<EFindTreasureType> findTreasure; ///< since the last miss, in order
    int taskListPoint = 0; ///< which task of the settings, from 0
    int doneTasks = 0; ///< ever; see `PlayerMapInfo::paidQuests`
    int lastCoins = 0; ///< of the last one

    int GetFindCount() const { return static_cast<int>(findTreasure.size()); }
    int GetFindSpecialTreasureCount() const;
    int GetCurrentTaskFindPointMax() const; ///< finds that the task needs
    int GetCanGetCoinCount() const; ///< what it pays with the finds so far
};

/// Which lessons about the perfect quest the player has had.
class ContinuousTaskGuideData : public NativeDataBase<ContinuousTaskGuideData> {
public:
    static void Describe(engine::Type<ContinuousTaskGuideData>& type);

    bool fastOpen = false; ///< what it is
    bool levelQuestFind = false; ///< that things asked for by the time quest count more

    using Lesson = bool ContinuousTaskGuideData::*;
    bool IsDue(Lesson lesson) const; ///< who has passed a map needs none
    void SetGiven(Lesson lesson);
};

} // namespace vistoro
