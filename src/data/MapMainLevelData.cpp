#include "data/MapMainLevelData.h"

#include "data/NativeDataManager.h"
#include "engine/app/Random.h"
#include "engine/types/Type.h"

#include <algorithm>

namespace vistoro {

namespace {

constexpr int UsualItemCount = 175; // shown for maps that nobody has opened

/// Takes out the first id that fits; empty when there is none.
template <class Fits> std::string Take(std::vector<std::string>& ids, const Fits& fits)
{
    const auto found = std::find_if(ids.begin(), ids.end(), fits);
    if (found == ids.end()) {
        return {};
    }
    std::string id = std::move(*found);
    ids.erase(found);
    return id;
}

} // namespace

void MapMainLevelData::Describe(engine::Type<MapMainLevelData>& type)
{
    type.Field("play", &MapMainLevelData::play);
    type.Field("findItemID", &MapMainLevelData::findItemID);
    type.Field("randomItem", &MapMainLevelData::randomItem);
    type.Field("findAnimationTreasures", &MapMainLevelData::findAnimationTreasures);
    type.Field("allItemCount", &MapMainLevelData::allItemCount);
}

std::shared_ptr<MapMainLevelData> MapMainLevelData::Of(const std::string& mapID, bool isNewData)
{
    return OfMap(ELevelType::Find_It, mapID, isNewData);
}

int MapMainLevelData::GetAllItemCount() const
{
    return allItemCount == 0 ? UsualItemCount : allItemCount;
}

std::map<std::string, int> MapMainLevelData::FindItemAndCount() const
{
    std::map<std::string, int> counts;
    for (const std::string& id : findItemID) {
        ++counts[GetName(id)];
    }
    return counts;
}

std::string MapMainLevelData::GetName(const std::string& id)
{
    return id.substr(0, id.rfind('-'));
}

void MapMainLevelData::PlaceRandomItems(
    const std::vector<LevelItemData>& movable, const std::vector<Vector2AndInt>& spots)
{
    std::vector<Vector2AndInt> free = spots;
    std::vector<LevelItemData> before = std::exchange(randomItem, {});
    std::erase_if(before, [&free](const LevelItemData& item) {
        const auto spot = std::ranges::find(free, item.pos, &Vector2AndInt::key);
        const bool isGone = spot == free.end();
        if (!isGone) {
            free.erase(spot);
        }
        return isGone;
    });
    for (LevelItemData item : movable) {
        if (const auto known = std::ranges::find(before, item.prefabName, &LevelItemData::prefabName);
            known != before.end()) {
            known->ID = item.ID;
            randomItem.push_back(*known);
            before.erase(known);
            continue;
        }
        if (free.empty()) {
            free = spots;
        }
        if (!free.empty()) {
            const auto spot = free.begin() + engine::Random::Whole(0, static_cast<int>(free.size()));
            item.pos = spot->key;
            item.sortingOrder = spot->value;
            item.rotat = spot->rotat;
            free.erase(spot);
        }
        randomItem.push_back(std::move(item));
    }
}

void MapMainLevelData::IntegrationData(
    const std::vector<std::string>& levelIDs, const std::map<std::string, std::string>& newIDs)
{
    for (const std::string& old : std::exchange(findAnimationTreasures, {})) {
        if (const auto id = newIDs.find(old); id != newIDs.end()) {
            findItemID.push_back(id->second);
        }
    }

    std::vector<std::string> free = levelIDs;
    std::vector<std::string> gone;
    for (const std::string& id : findItemID) {
        if (Take(free, [&](const std::string& candidate) { return candidate == id; }).empty()) {
            gone.push_back(id);
        }
    }
    for (const std::string& id : gone) {
        findItemID.erase(std::find(findItemID.begin(), findItemID.end(), id));
        const std::string kind = GetName(id);
        const std::string other = Take(free, [&](const std::string& candidate) { return GetName(candidate) == kind; });
        if (!other.empty()) {
            findItemID.push_back(other);
        }
    }
    Save(true);
}

} // namespace vistoro
