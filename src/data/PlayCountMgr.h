#pragma once

#include "core/GameTypes.h"
#include "core/Singleton.h"
#include "data/NativeDataBase.h"
#include "engine/types/OrderedMap.h"

#include <string>

namespace vistoro {

/// How often each map was played in one mode.
class MainLineData : public NativeDataBase<MainLineData> {
public:
    static void Describe(engine::Type<MainLineData>& type);

    engine::OrderedMap<std::string, int> playCount;
    engine::OrderedMap<std::string, bool> isNotPass; ///< a play was counted and has not been passed yet
};

/// How often each level of one kind of challenge was played, by its number from 1.
class ChallengePlayCountData : public NativeDataBase<ChallengePlayCountData> {
public:
    static void Describe(engine::Type<ChallengePlayCountData>& type);

    engine::OrderedMap<int, int> playCount;
};

/// Counts plays for analytics. Trying a Find-it or Match map again before it is passed
/// is the same play.
class PlayCountMgr : public Singleton<PlayCountMgr> {
public:
    void TryAddFinditPlayCount(const std::string& mapID);
    void TryAddMatchPlayCount(const std::string& mapID);
    void SetFinditPass(const std::string& mapID);
    void SetMatchPass(const std::string& mapID);
    int GetFinditPlayCount(const std::string& mapID) const;
    int GetMatchPlayCount(const std::string& mapID) const;

    void AddCoinPlayCount(const std::string& mapID);
    int GetCoinPlayCount(const std::string& mapID) const;
    void AddChallenge(ChallengeType type, int level);
    int GetChallenge(ChallengeType type, int level) const;
    void AddEventsPlayCount();
    int GetEventsPlayCount() const;
    void AddWhereisPlayCount();
    int GetWhereisPlayCount() const;
};

} // namespace vistoro
