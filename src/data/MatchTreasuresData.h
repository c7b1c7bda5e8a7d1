#pragma once

#include "data/MatchLevelFile.h"
#include "data/PlayRecord.h"

#include <memory>
#include <span>

namespace vistoro {

/// What was matched in one map's Match level, and where this play has put the pairs that lie
/// elsewhere every time. It begins anew when the map is passed.
///
/// Level files change while players are in the middle of a map: `GetLevelTreasuresData` brings
/// the record into line with today's file and keeps what was matched.
class MatchTreasuresData : public PlayRecord<MatchTreasuresData> {
public:
    static void Describe(engine::Type<MatchTreasuresData>& type);

    /// The map's record, as it was last saved.
    static std::shared_ptr<MatchTreasuresData> Of(const std::string& mapID, bool isNewData = false);
    /// The same for a level that begins. `isRefreshData`: the map was passed, everything is to be found again.
    static std::shared_ptr<MatchTreasuresData> GetLevelTreasuresData(
        const std::string& mapID, std::shared_ptr<const MatchLevelConfig> config, bool isRefreshData = false);

    struct TreasuresWhetherToFound {
        static void Describe(engine::Type<TreasuresWhetherToFound>& type);
        std::string treasureName;
        bool haveFind = false;
    };
    std::vector<TreasuresWhetherToFound> treasuresStateList; ///< of old files: see `DataCompatibleProcessing`
    std::vector<std::string> treasuresHaveFoundList; ///< the same
    engine::OrderedMap<std::string, bool> treasuresStateDict; ///< all names; true: every pair is matched
    /// Of fixed things: the places where some still lie.
    engine::OrderedMap<std::string, std::vector<engine::Vector2>> noFoundFixedTreasuresPosDict;
    engine::OrderedMap<std::string, MatchAPairPosData> curRandomTreasuresAndPos;
    int allPairs = 0; ///< of the level; 0 until it is opened, and in old records

    int GetAllNeedFindCount() const; ///< pairs of the level
    int GetAllFindCount() const; ///< pairs that are matched
    bool IsComplete() const;
    bool IsMatched(const std::string& name) const; ///< all its pairs; also when the level has none
    int GetTreasureNeedCount(const std::string& name) const; ///< things of this name, two for each missing pair
    std::string GetARandomTreasuresName() const; ///< one that isn't matched; empty when all are

    /// These two were matched. Saves.
    void FindTreasures(const std::string& name, engine::Vector2 item1, engine::Vector2 item2);

    /// Draws a pair of places for each thing that has no fixed ones. `ArgumentFailure` for a name in two groups.
    static engine::OrderedMap<std::string, MatchAPairPosData> GetTreasuresAndPosDic(const MatchLevelConfig& config);

private:
    void DataCompatibleProcessing();
    void Rename();
    void CheckLoaclTreasuresDataForConfigUpdate();
    void CheckFixedPositions();
    void CheckRandomPositions();

    std::shared_ptr<const MatchLevelConfig> m_matchLevelConfig; // once the level was opened
};

} // namespace vistoro
