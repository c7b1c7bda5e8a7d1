#include "home/choose/ChooseLevelModel.h"

#include "content/ResourceSubstitutionManager.h"
#include "core/CoreEvents.h"
#include "core/CrashReports.h"
#include "core/EventMgr.h"
#include "data/AllConfigManager.h"
#include "data/GameConfig.h"
#include "data/GameGlobalData.h"
#include "data/MainMapListViewManager.h"
#include "data/NativeDataManager.h"
#include "data/PlayerDataMgr.h"
#include "engine/app/Random.h"
#include "engine/storage/Files.h"
#include "engine/types/Type.h"
#include "home/choose/ChooseLevelConfig.h"
#include "home/choose/LevelDifficultyCurveConfig.h"

#include <algorithm>

namespace vistoro {

namespace {

bool Contains(const std::vector<std::string>& maps, const std::string& map)
{
    return std::find(maps.begin(), maps.end(), map) != maps.end();
}

bool IsPassed(const std::string& map)
{
    const PlayerMapInfo* info = PlayerDataMgr::Instance().playerData->PlayerMapInfos.Find(map);
    return info != nullptr && info->mainPass > 0;
}

/// The heavier a map, the earlier it tends to come.
std::vector<std::string> Shuffled(const std::vector<const LevelData*>& pool)
{
    std::vector<std::pair<std::int64_t, std::string>> keyed;
    for (const LevelData* level : pool) {
        keyed.emplace_back(std::int64_t { engine::Random::Whole(0, 100) } * level->weight, level->map_id);
    }
    std::stable_sort(
        keyed.begin(), keyed.end(), [](const auto& one, const auto& other) { return one.first > other.first; });
    std::vector<std::string> maps;
    for (auto& [key, map] : keyed) {
        maps.push_back(std::move(map));
    }
    return maps;
}

/// Waits for the disk: a game that is killed right after the payment must know what was paid for.
void SaveBeforePaying(ChooseLevelViewModel& offer)
{
    offer.Save(true);
    engine::Files::FinishWriting(offer.FilePath());
}

} // namespace

void ChooseLevelNativeDataInfo::Describe(engine::Type<ChooseLevelNativeDataInfo>& type)
{
    type.Field("AllRandomLevelIdList", &ChooseLevelNativeDataInfo::AllRandomLevelIdList);
}

void ChooseLevelNativeData::Describe(engine::Type<ChooseLevelNativeData>& type)
{
    type.Field("m_chooseNextLevelDic", &ChooseLevelNativeData::m_chooseNextLevelDic);
}

void ChooseLevelViewModel::Describe(engine::Type<ChooseLevelViewModel>& type)
{
    type.Field("mysteryMapId", &ChooseLevelViewModel::mysteryMapId);
    type.Field("isOpenMysteryMap", &ChooseLevelViewModel::isOpenMysteryMap);
    type.Field("randomCount", &ChooseLevelViewModel::randomCount);
    type.Field("isSelectedMapIds", &ChooseLevelViewModel::isSelectedMapIds);
}

void ChooseLevelViewModel::RestData()
{
    isOpenMysteryMap = false;
    randomCount = 0;
    mysteryMapId.clear();
}

bool ChooseLevelModel::IsCandidate(const std::string& map)
{
    const auto maps = AllConfigManager::NormalConfige();
    const LevelData* level = maps == nullptr ? nullptr : maps->GetLevelData(maps->GetLevelIndex(map));
    return level != nullptr && level->IsUnLock() && !IsPassed(map);
}

LevelDifficultyType ChooseLevelModel::GetDifficultyByLevelIndex(int index)
{
    const auto curve = GameConfig::GetConfig<LevelDifficultyCurveConfig>();
    const std::vector<int>& first = curve->customized_curve_list;
    const std::vector<int>& rest = curve->repeat_curve_list;
    if (index < 0) {
        return LevelDifficultyType::Normal;
    }
    const auto place = static_cast<std::size_t>(index);
    if (place < first.size()) {
        return static_cast<LevelDifficultyType>(first[place]);
    }
    return rest.empty() ? LevelDifficultyType::Normal
                        : static_cast<LevelDifficultyType>(rest[(place - first.size()) % rest.size()]);
}

std::vector<std::string> ChooseLevelModel::MergeLevelLists(LevelDifficultyType wanted,
    const std::vector<std::string>& easy, const std::vector<std::string>& normal, const std::vector<std::string>& hard)
{
    const auto join = [](std::vector<std::string> first, const auto& second, const auto& third) {
        if (third.size() < second.size() || first.empty()) {
            first.insert(first.end(), second.begin(), second.end());
            first.insert(first.end(), third.begin(), third.end());
        }
        return first;
    };
    switch (wanted) {
    case LevelDifficultyType::Easy:
        return join(easy, normal, hard);
    case LevelDifficultyType::Normal:
        return join(normal, easy, hard);
    case LevelDifficultyType::Hard:
        return join(hard, normal, easy);
    }
    return {};
}

std::vector<std::string> ChooseLevelModel::Draw(LevelDifficultyType wanted, const std::vector<std::string>& excluded)
{
    std::map<int, std::vector<const LevelData*>> pools;
    const auto maps = AllConfigManager::NormalConfige();
    for (const LevelData& level : maps->LevelsData()) {
        if (IsCandidate(level.map_id) && !Contains(excluded, level.map_id)) {
            pools[level.difficulty].push_back(&level);
        }
    }
    const auto pool = [&](LevelDifficultyType type) { return Shuffled(pools[static_cast<int>(type)]); };
    return MergeLevelLists(
        wanted, pool(LevelDifficultyType::Easy), pool(LevelDifficultyType::Normal), pool(LevelDifficultyType::Hard));
}

std::vector<std::string>& ChooseLevelModel::GetCurrentRandomLevelIdList(
    const std::string& map, const std::vector<std::string>& excluded)
{
    const int index = GameGlobalData::Instance().GetViewIndex(EMainType::Free, map);
    const auto record = NativeDataManager::GetNativeData<ChooseLevelNativeData>();
    std::vector<std::string>& list = record->m_chooseNextLevelDic[index].AllRandomLevelIdList;
    // Some may have been finished since: nobody pays for those.
    std::erase_if(list, [&](const std::string& each) { return Contains(excluded, each) || !IsCandidate(each); });
    if (list.empty()) {
        list = Draw(GetDifficultyByLevelIndex(index), excluded);
        record->Save(true);
    }
    return list;
}

std::string ChooseLevelModel::GetNextChooseLevelId(const std::string& left, const std::string& right)
{
    if (GameGlobalData::Instance().GetViewIndex(EMainType::Free, left) < 0) {
        CrashReports::Report(std::make_exception_ptr(engine::Failure("GetNextChooseLevelId levelIndex is -1")));
        return {};
    }
    std::vector<std::string>& list = GetCurrentRandomLevelIdList(left, { left, right });
    if (list.empty()) {
        return {};
    }
    std::string next = std::move(list.front());
    list.erase(list.begin());
    NativeDataManager::GetNativeData<ChooseLevelNativeData>()->Save(true);
    return next;
}

// The offer.

void ChooseLevelModel::BeginOffer(const std::string& left)
{
    const auto offer = NativeDataManager::GetNativeData<ChooseLevelViewModel>();
    if (offer->mysteryMapId == left || IsPassed(offer->mysteryMapId)) {
        offer->RestData(); // it has become the next map by itself, or was played
    } else if (!IsCandidate(offer->mysteryMapId)) {
        offer->mysteryMapId.clear(); // taken back by the publisher: who has paid to see it sees another one
    }
    if (offer->mysteryMapId.empty()) {
        offer->mysteryMapId = GetNextChooseLevelId(left, {});
    }
    offer->Save(true);
}

bool ChooseLevelModel::Reveal(int price)
{
    if (PlayerDataMgr::Instance().Coin() < price) {
        return false;
    }
    const auto offer = NativeDataManager::GetNativeData<ChooseLevelViewModel>();
    offer->isOpenMysteryMap = true;
    SaveBeforePaying(*offer);
    if (price > 0) {
        PlayerDataMgr::Instance().CostCoin("level_choose_unlock", price);
    }
    return true;
}

ChooseLevelModel::Redraw ChooseLevelModel::DrawAgain(const std::string& left, int price)
{
    const auto offer = NativeDataManager::GetNativeData<ChooseLevelViewModel>();
    if (PlayerDataMgr::Instance().Coin() < price) {
        return Redraw::NotEnoughCoins;
    }
    const std::string next = GetNextChooseLevelId(left, offer->mysteryMapId);
    if (next.empty()) {
        return Redraw::NoOtherMap;
    }
    offer->mysteryMapId = next;
    offer->isOpenMysteryMap = true;
    ++offer->randomCount;
    SaveBeforePaying(*offer);
    PlayerDataMgr::Instance().CostCoin("level_choose_refresh", price);
    return Redraw::Done;
}

void ChooseLevelModel::EndOffer(const std::string& selected)
{
    const auto offer = NativeDataManager::GetNativeData<ChooseLevelViewModel>();
    offer->isSelectedMapIds.push_back(selected);
    offer->RestData();
    offer->Save(true);
    ClearChooseLevelData();
}

void ChooseLevelModel::Init()
{
    EventMgr::Instance().AddListener<EventCacheNextMap>({ this, &ChooseLevelModel::PreDownloadChooseMapAsset });
}

/// The player is about to pass a map: what the next card may offer is wanted soon.
void ChooseLevelModel::PreDownloadChooseMapAsset(const EventCacheNextMap& event)
{
    const auto rules = GameConfig::GetConfig<ChooseLevelConfig>();
    const GameGlobalData& lists = GameGlobalData::Instance();
    const int place = lists.GetViewIndex(EMainType::Free, event.mapID);
    const std::string next = place < 0 ? std::string() : lists.GetViewMapID(EMainType::Free, place + 1);
    if (!rules->function_open || event.type != ELevelType::Find_It || next.empty()) {
        return;
    }
    int ahead = 0;
    for (const std::string& map : GetCurrentRandomLevelIdList(next, { next, event.mapID })) {
        const auto files = ResourceSubstitutionManager::Instance().GetMapAsset(map);
        if (files && ahead < rules->choose_level_pre_download_thum_count) {
            files->CurrentThumbnailAsset().TryDownLoad();
        }
        if (files && ahead < rules->choose_level_pre_download_map_count) {
            files->TryDownLoadAssets();
        }
        ++ahead;
    }
}

void ChooseLevelModel::ClearChooseLevelData()
{
    const auto record = NativeDataManager::GetNativeData<ChooseLevelNativeData>();
    record->m_chooseNextLevelDic.clear();
    record->Save(true);
}

} // namespace vistoro
