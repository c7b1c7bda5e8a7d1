#include "data/MatchTreasuresData.h"

#include "core/GameLog.h"
#include "data/NativeDataManager.h"
#include "engine/app/Random.h"
#include "engine/types/Type.h"

#include <algorithm>

namespace vistoro {

using engine::Vector2;

namespace {

template <class T> std::vector<T> RandomSortList(const std::vector<T>& list)
{
    std::vector<T> shuffled;
    for (const T& item : list) {
        shuffled.insert(shuffled.begin() + engine::Random::Whole(0, static_cast<int>(shuffled.size()) + 1), item);
    }
    return shuffled;
}

template <class V> std::vector<std::string> Names(const engine::OrderedMap<std::string, V>& map)
{
    std::vector<std::string> names;
    for (const auto& [name, value] : map) {
        names.push_back(name);
    }
    return names;
}

/// Takes away every name for which `isGone`; true when there was one.
template <class V, class IsGone> bool RemoveNames(engine::OrderedMap<std::string, V>& map, const IsGone& isGone)
{
    bool removed = false;
    for (const std::string& name : Names(map)) {
        removed |= isGone(name) && map.Remove(name);
    }
    return removed;
}

template <class V>
void MoveName(engine::OrderedMap<std::string, V>& map, const std::string& from, const std::string& to)
{
    if (const V* value = map.Find(from)) {
        V kept = *value;
        map.Remove(from);
        map.Set(to, std::move(kept));
    }
}

int PairsIn(std::size_t places)
{
    return static_cast<int>(places / 2);
}

} // namespace

void MatchTreasuresData::TreasuresWhetherToFound::Describe(engine::Type<TreasuresWhetherToFound>& type)
{
    type.Field("treasureName", &TreasuresWhetherToFound::treasureName);
    type.Field("haveFind", &TreasuresWhetherToFound::haveFind);
}

void MatchTreasuresData::Describe(engine::Type<MatchTreasuresData>& type)
{
    type.Field("play", &MatchTreasuresData::play);
    type.Field("treasuresStateList", &MatchTreasuresData::treasuresStateList);
    type.Field("treasuresHaveFoundList", &MatchTreasuresData::treasuresHaveFoundList);
    type.Field("treasuresStateDict", &MatchTreasuresData::treasuresStateDict);
    type.Field("noFoundFixedTreasuresPosDict", &MatchTreasuresData::noFoundFixedTreasuresPosDict);
    type.Field("curRandomTreasuresAndPos", &MatchTreasuresData::curRandomTreasuresAndPos);
    type.Field("allPairs", &MatchTreasuresData::allPairs);
}

std::shared_ptr<MatchTreasuresData> MatchTreasuresData::Of(const std::string& mapID, bool isNewData)
{
    const auto data = OfMap(ELevelType::Match, mapID, isNewData);
    data->DataCompatibleProcessing();
    return data;
}

std::shared_ptr<MatchTreasuresData> MatchTreasuresData::GetLevelTreasuresData(
    const std::string& mapID, std::shared_ptr<const MatchLevelConfig> config, bool isRefreshData)
{
    auto data = Of(mapID);
    if (isRefreshData || data->treasuresStateDict.empty()) {
        data = Of(mapID, true);
    }
    data->m_matchLevelConfig = std::move(config);
    data->Rename();
    data->CheckLoaclTreasuresDataForConfigUpdate();
    data->Save(true);
    return data;
}

/// Files of the first versions have two lists in place of the map.
void MatchTreasuresData::DataCompatibleProcessing()
{
    if (!treasuresStateDict.empty() || treasuresStateList.empty() || treasuresHaveFoundList.empty()) {
        return;
    }
    for (const TreasuresWhetherToFound& treasure : treasuresStateList) {
        treasuresStateDict.Set(treasure.treasureName, false);
    }
    for (const std::string& name : treasuresHaveFoundList) {
        treasuresStateDict.Set(name, true);
    }
}

/// Names that are new take over from names that have gone, the last from the last: a thing that
/// was only renamed stays matched, or where it lies.
void MatchTreasuresData::Rename()
{
    std::vector<std::string> added = Names(m_matchLevelConfig->nameAndILData), gone = Names(treasuresStateDict);
    std::erase_if(added, [this](const std::string& name) { return treasuresStateDict.Contains(name); });
    std::erase_if(gone, [this](const std::string& name) { return m_matchLevelConfig->nameAndILData.Contains(name); });
    for (; !added.empty() && !gone.empty(); added.pop_back(), gone.pop_back()) {
        treasuresStateDict.Set(added.back(), treasuresStateDict.At(gone.back()));
        MoveName(curRandomTreasuresAndPos, gone.back(), added.back());
        MoveName(noFoundFixedTreasuresPosDict, gone.back(), added.back());
    }
}

void MatchTreasuresData::CheckLoaclTreasuresDataForConfigUpdate()
{
    const auto& names = m_matchLevelConfig->nameAndILData;
    RemoveNames(treasuresStateDict, [&](const std::string& name) { return !names.Contains(name); });
    for (const auto& [name, texts] : names) {
        treasuresStateDict[name]; // a new one is still to be found
    }
    CheckRandomPositions();
    CheckFixedPositions();

    allPairs = 0;
    for (const RandomGroup& group : m_matchLevelConfig->randomGroups) {
        allPairs += static_cast<int>(group.treasureNames.size());
    }
    for (const auto& [name, places] : m_matchLevelConfig->fixedTreasures) {
        allPairs += PairsIn(places.size());
    }
}

void MatchTreasuresData::CheckRandomPositions()
{
    std::vector<std::string> all;
    std::vector<MatchAPairPosData> offered;
    for (const RandomGroup& group : m_matchLevelConfig->randomGroups) {
        all.insert(all.end(), group.treasureNames.begin(), group.treasureNames.end());
        offered.insert(offered.end(), group.randomPairs.begin(), group.randomPairs.end());
    }
    const auto isGone = [&](const std::string& name) { return std::find(all.begin(), all.end(), name) == all.end(); };
    const auto hasNoPlace = [&](const std::string& name) { // today's file may have put something else there
        const MatchAPairPosData* places = curRandomTreasuresAndPos.Find(name);
        const bool isOffered = places && std::find(offered.begin(), offered.end(), *places) != offered.end();
        return !isOffered && !IsMatched(name);
    };
    if (RemoveNames(curRandomTreasuresAndPos, isGone) || std::any_of(all.begin(), all.end(), hasNoPlace)) {
        for (const auto& [name, places] : GetTreasuresAndPosDic(*m_matchLevelConfig)) {
            curRandomTreasuresAndPos.Set(name, places);
        }
    }
    for (auto& [name, isMatched] : treasuresStateDict) {
        // It can't be found, and must not keep the map from being passed.
        isMatched |= hasNoPlace(name) && !m_matchLevelConfig->fixedTreasures.Contains(name);
    }
}

void MatchTreasuresData::CheckFixedPositions()
{
    const auto& fixed = m_matchLevelConfig->fixedTreasures;
    for (const auto& [name, places] : fixed) {
        bool& isMatched = treasuresStateDict.At(name);
        if (isMatched) {
            continue;
        }
        const auto isConfigured = [&places = places](Vector2 pos) {
            return std::any_of(
                places.begin(), places.end(), [&](const MatchPosData& place) { return place.pos == pos; });
        };
        std::vector<Vector2>& left = noFoundFixedTreasuresPosDict[name];
        std::erase_if(left, [&](Vector2 pos) { return !isConfigured(pos); });
        if (PairsIn(left.size()) == 0) {
            left.clear();
            for (const MatchPosData& place : places) {
                left.push_back(place.pos);
            }
        }
        if (left.size() % 2 == 1) {
            left.pop_back(); // it has no partner
        }
        isMatched = left.empty();
    }
    RemoveNames(noFoundFixedTreasuresPosDict,
        [&](const std::string& name) { return !fixed.Contains(name) || IsMatched(name); });
}

engine::OrderedMap<std::string, MatchAPairPosData> MatchTreasuresData::GetTreasuresAndPosDic(
    const MatchLevelConfig& config)
{
    engine::OrderedMap<std::string, MatchAPairPosData> drawn;
    for (const RandomGroup& group : config.randomGroups) {
        const std::vector<MatchAPairPosData> pairs = RandomSortList(group.randomPairs);
        for (std::size_t i = 0; i < group.treasureNames.size(); ++i) {
            if (i == pairs.size()) {
                GameLog::LogError("坐标对数和宝藏数量不对");
                break;
            }
            if (drawn.Contains(group.treasureNames[i])) {
                throw engine::ArgumentFailure("'" + group.treasureNames[i] + "' is in two groups", "randomGroups");
            }
            drawn.Set(group.treasureNames[i], pairs[i]);
        }
    }
    return drawn;
}

int MatchTreasuresData::GetAllNeedFindCount() const
{
    return std::max(allPairs, static_cast<int>(treasuresStateDict.size()));
}

int MatchTreasuresData::GetAllFindCount() const
{
    int missing = 0;
    for (const auto& [name, isMatched] : treasuresStateDict) {
        if (!isMatched) {
            missing += allPairs > 0 ? GetTreasureNeedCount(name) / 2 : 1; // in old records, names count
        }
    }
    return std::max(GetAllNeedFindCount() - missing, 0);
}

bool MatchTreasuresData::IsMatched(const std::string& name) const
{
    const bool* state = treasuresStateDict.Find(name);
    return state == nullptr || *state;
}

bool MatchTreasuresData::IsComplete() const
{
    return std::all_of(
        treasuresStateDict.begin(), treasuresStateDict.end(), [](const auto& entry) { return entry.second; });
}

int MatchTreasuresData::GetTreasureNeedCount(const std::string& name) const
{
    const std::vector<Vector2>* left = noFoundFixedTreasuresPosDict.Find(name);
    return left == nullptr ? 2 : static_cast<int>(left->size());
}

std::string MatchTreasuresData::GetARandomTreasuresName() const
{
    std::vector<std::string> names = Names(treasuresStateDict);
    std::erase_if(names, [this](const std::string& name) { return IsMatched(name); });
    return names.empty() ? std::string()
                         : names[static_cast<std::size_t>(engine::Random::Whole(0, static_cast<int>(names.size())))];
}

void MatchTreasuresData::FindTreasures(const std::string& name, Vector2 item1, Vector2 item2)
{
    if (std::vector<Vector2>* left = noFoundFixedTreasuresPosDict.Find(name)) {
        for (const Vector2 pos : { item1, item2 }) {
            if (const auto found = std::find(left->begin(), left->end(), pos); found != left->end()) {
                left->erase(found);
            }
        }
        if (PairsIn(left->size()) == 0) {
            noFoundFixedTreasuresPosDict.Remove(name);
            treasuresStateDict.Set(name, true);
        }
    } else {
        treasuresStateDict.Set(name, true);
    }
    Save(true);
}

} // namespace vistoro
