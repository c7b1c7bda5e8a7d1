#include "data/PlayCountMgr.h"

#include "data/NativeDataManager.h"
#include "engine/storage/Preferences.h"
#include "engine/types/Type.h"

namespace vistoro {

using engine::Preferences;

namespace {

constexpr const char* EventsKey = "EventsPlayCount";
constexpr const char* WhereisKey = "WhereisPlayCount";

std::shared_ptr<MainLineData> Plays(const char* mode)
{
    return NativeDataManager::GetNativeData<MainLineData>(mode);
}

std::shared_ptr<ChallengePlayCountData> Plays(ChallengeType type)
{
    return NativeDataManager::GetNativeData<ChallengePlayCountData>(engine::EnumName(type));
}

void TryAdd(MainLineData& plays, const std::string& mapID)
{
    if (!std::exchange(plays.isNotPass[mapID], true)) {
        ++plays.playCount[mapID];
        plays.Save(true);
    }
}

void Pass(MainLineData& plays, const std::string& mapID)
{
    plays.isNotPass.Set(mapID, false);
    plays.Save(true);
}

template <class Key> int CountOf(const engine::OrderedMap<Key, int>& counts, const Key& key)
{
    const int* count = counts.Find(key);
    return count == nullptr ? 0 : *count;
}

void AddOne(const char* key)
{
    Preferences::SetInt(key, Preferences::GetInt(key) + 1);
}

} // namespace

void MainLineData::Describe(engine::Type<MainLineData>& type)
{
    type.Field("playCount", &MainLineData::playCount);
    type.Field("isNotPass", &MainLineData::isNotPass);
}

void ChallengePlayCountData::Describe(engine::Type<ChallengePlayCountData>& type)
{
    type.Field("playCount", &ChallengePlayCountData::playCount);
}

void PlayCountMgr::TryAddFinditPlayCount(const std::string& mapID)
{
    TryAdd(*Plays("findit"), mapID);
}
void PlayCountMgr::TryAddMatchPlayCount(const std::string& mapID)
{
    TryAdd(*Plays("match"), mapID);
}
void PlayCountMgr::SetFinditPass(const std::string& mapID)
{
    Pass(*Plays("findit"), mapID);
}
void PlayCountMgr::SetMatchPass(const std::string& mapID)
{
    Pass(*Plays("match"), mapID);
}
int PlayCountMgr::GetFinditPlayCount(const std::string& mapID) const
{
    return CountOf(Plays("findit")->playCount, mapID);
}
int PlayCountMgr::GetMatchPlayCount(const std::string& mapID) const
{
    return CountOf(Plays("match")->playCount, mapID);
}

void PlayCountMgr::AddCoinPlayCount(const std::string& mapID)
{
    const auto plays = Plays("coin");
    ++plays->playCount[mapID];
    plays->Save(true);
}
int PlayCountMgr::GetCoinPlayCount(const std::string& mapID) const
{
    return CountOf(Plays("coin")->playCount, mapID);
}

void PlayCountMgr::AddChallenge(ChallengeType type, int level)
{
    const auto plays = Plays(type);
    ++plays->playCount[level];
    plays->Save(true);
}
int PlayCountMgr::GetChallenge(ChallengeType type, int level) const
{
    return CountOf(Plays(type)->playCount, level);
}

void PlayCountMgr::AddEventsPlayCount()
{
    AddOne(EventsKey);
}
int PlayCountMgr::GetEventsPlayCount() const
{
    return Preferences::GetInt(EventsKey);
}
void PlayCountMgr::AddWhereisPlayCount()
{
    AddOne(WhereisKey);
}
int PlayCountMgr::GetWhereisPlayCount() const
{
    return Preferences::GetInt(WhereisKey);
}

} // namespace vistoro
