#include "content/ResourceSubstitutionManager.h"

#include "core/CoreEvents.h"
#include "core/CoroutineTools.h"
#include "core/CrashReports.h"
#include "core/EventMgr.h"
#include "core/TextTools.h"
#include "data/ChallengeGameProgress.h"
#include "data/GameGlobalData.h"
#include "data/MainMapListViewManager.h"
#include "data/NativeDataManager.h"
#include "data/PlayerData.h"
#include "data/PlayerDataMgr.h"
#include "engine/storage/Folders.h"
#include "engine/types/OrderedMap.h"
#include "engine/types/Type.h"
#include "services/Analytics.h"

#include <algorithm>
#include <limits>

namespace vistoro {

/// Which Where-is level comes next.
struct WhereIsLoadLevelData : NativeDataBase<WhereIsLoadLevelData> {
    static void Describe(engine::Type<WhereIsLoadLevelData>& type)
    {
        type.Field("showLeve", &WhereIsLoadLevelData::showLeve);
    }
    int showLeve = 0; ///< place in the list
};

namespace {

// Files that belong to no single map are listed under these names.
constexpr const char* EventsGroup = "Events";
constexpr const char* WhereIsGroup = "WhereIs";

constexpr std::int64_t LeastFreeMegabytes = 101;
constexpr int KeptBehind = 10; ///< levels behind the player whose files stay
constexpr int KeptAhead = 5; ///< challenges before the player whose maps stay

template <class Key, class Set> engine::Ref<Set> Found(const std::map<Key, std::unique_ptr<Set>>& sets, const Key& key)
{
    const auto found = sets.find(key);
    return found == sets.end() ? nullptr : found->second.get();
}

template <class Set>
engine::Ref<Set> FoundOrReport(const std::map<std::string, std::unique_ptr<Set>>& sets, const std::string& mapId)
{
    if (mapId.empty()) {
        engine::Log::Warning("mapId is null");
        return {};
    }
    const engine::Ref<Set> set = Found(sets, mapId);
    if (!set) {
        engine::Log::Error(mapId + "的对象没有");
    }
    return set;
}

} // namespace

void ResourceSubstitutionManager::Init()
{
    EventMgr::Instance().AddListener<EventCacheNextMap>({ this, &ResourceSubstitutionManager::OnCacheNextMap });
}

std::string ResourceSubstitutionManager::GetChallengeAdapterAssetID(ChallengeType type, const std::string& levelId)
{
    const std::string name = engine::EnumName(type);
    return name + "_" + levelId + "_" + LowerCase(name) + ".ab";
}

std::string ResourceSubstitutionManager::GetChallengeThumbnailAssetID(ChallengeType type, const std::string& levelId)
{
    return engine::EnumName(type) + "_" + levelId + ".bundle";
}

// From the lists to files and sets.

ResourceSubstitutionManager::File ResourceSubstitutionManager::Find(
    const std::string& mapId, const std::string& assetID) const
{
    const auto files = allLevelIndependentAssets.find(mapId);
    return files == allLevelIndependentAssets.end() ? File() : Found(files->second, assetID);
}

ResourceSubstitutionManager::File ResourceSubstitutionManager::TryAddLevelIndependentAssets(const std::string& mapId,
    const std::string& assetID, const std::string& url, const std::string& generation, const FileCheck& check)
{
    std::unique_ptr<LevelIndependentAssets>& file = allLevelIndependentAssets[mapId][assetID];
    if (file == nullptr) {
        file = std::make_unique<LevelIndependentAssets>(mapId, assetID, check);
        file->Init(url, generation);
    }
    return file.get();
}

void ResourceSubstitutionManager::ReadNewLists()
{
    TakeNewMaps();
    ReadMaps(std::numeric_limits<std::size_t>::max());
    // These are played on the maps above.
    const auto newChallenges = AllConfigManager::challengeTypesLevelConfig();
    if (newChallenges != nullptr && std::exchange(challenges, newChallenges) != newChallenges) {
        LoadChallengeLevelConfig(*newChallenges);
    }
    const auto newWhereIs = AllConfigManager::whereIsTypesLevelConfig();
    if (newWhereIs != nullptr && std::exchange(whereIs, newWhereIs) != newWhereIs) {
        LoadWhereIsCard(*newWhereIs);
    }
}

void ResourceSubstitutionManager::TakeNewMaps()
{
    for (const auto& [list, current] : { std::pair(&normal, AllConfigManager::NormalConfige()),
             std::pair(&premium, AllConfigManager::PremiumConfige()) }) {
        if (current != nullptr && list->maps != current) {
            *list = { current, 0 };
        }
    }
}

bool ResourceSubstitutionManager::ReadMaps(std::size_t most)
{
    for (MapList* list : { &normal, &premium }) {
        for (; list->maps != nullptr && list->read < list->maps->LevelsData().size(); --most) {
            if (most == 0) {
                return true;
            }
            LoadMap(list->maps->LevelsData()[list->read++]);
        }
    }
    return false;
}

engine::Task<> ResourceSubstitutionManager::ReadAhead()
{
    constexpr std::size_t MapsAFrame = 100;
    TakeNewMaps();
    while (ReadMaps(MapsAFrame)) {
        co_await engine::Frames(1);
    }
}

void ResourceSubstitutionManager::LoadMap(const LevelData& level)
{
    const std::string& id = level.map_id;
    const auto add = [&](const std::string& assetID, const std::string& url, const std::string& generation,
                         const FileCheck& check = FileChecks::LevelBundle()) {
        return TryAddLevelIndependentAssets(id, assetID, url, generation, check);
    };
    const File map = add(BaseMapNameAssetID, level.GetMapUrl(), level.base_map.a_g);
    const File scene = add(SceneAssetNameAssetID, level.GetSceneUrl(), level.base_scene.a_g);
    const File adapter = add(AdapterAssetNameAssetID, level.GetFinditAdapterUrl(), level.findit_adapter.a_g);
    const File positions = add(
        TreasurePosAssetAssetID, level.GetFinditTreasurePos(), level.findit_treasure_pos.a_g, &FileChecks::FinditLevel);
    const File thumbnail =
        add(GetMainThumbnailNameAssetID(id), level.GetThumbnailUrl(), {}, &FileChecks::PictureBundle);
    const File match = add(MatchAdapterAssetID, level.GetMatchAdapterUrl(), level.match_adapter.a_g);
    const File matchPositions =
        add(MatchTreasurePosAssetID, level.GetMatchTreasurePos(), level.match_treasure_pos.a_g, &FileChecks::JsonText);
    const CoinLevelConfig& coin = level.coin_level_config;
    const File coinAdapter = add(GetCoinAdapterAssetID(id), level.GetCoinAdapterUrl(), coin.AdapterGeneration());
    const File picture = add(GetMapPictureAssetID(id), level.GetPictureAssetUrl(), {}, &FileChecks::PictureBundle);

    if (mapAssets.contains(id)) {
        return;
    }
    mapAssets[id] = std::make_unique<MapAsset>(map, scene, adapter, positions, thumbnail);
    allMatchAssets[id] = std::make_unique<MatchAsset>(map, scene, match, matchPositions);
    allCoinLevel[id] = std::make_unique<CoinLevel>(map, scene, coinAdapter);
    allCoinLevel[id]->cameraPos = { coin.camera_pos_x, coin.camera_pos_y };
    allCoinLevel[id]->cameraSize = coin.camera_size;
    mapPictureAssets[id] = std::make_unique<MapPictureAsset>(picture);
}

void ResourceSubstitutionManager::LoadChallengeLevelConfig(const ChallengeTypesLevelConfig& config)
{
    for (const auto& [type, levels] : config.allTypeBalloonLevels) {
        for (const ChallengeLevelData& level : levels) {
            const File adapter =
                TryAddLevelIndependentAssets(level.map_id, GetChallengeAdapterAssetID(type, level.level_id),
                    config.GetAdapterUrl(type, level), level.AdapterGeneration());
            const File thumbnail =
                TryAddLevelIndependentAssets(level.map_id, GetChallengeThumbnailAssetID(type, level.level_id),
                    config.GetThumbnailUrl(type, level), {}, &FileChecks::PictureBundle);
            const File map = Find(level.map_id, BaseMapNameAssetID), scene = Find(level.map_id, SceneAssetNameAssetID);
            auto& set = allChallengeLevelResourceData[{ type, level.level_id }];
            if (set == nullptr && map && scene) {
                set = std::make_unique<ChallengeLevelResourceConfig>(map, scene, adapter, thumbnail, level.level_id);
            }
        }
    }
}

void ResourceSubstitutionManager::LoadWhereIsCard(const WhereIsTypesLevelConfig& config)
{
    for (const auto& [name, asset] : config.allCard) {
        const File file = TryAddLevelIndependentAssets(WhereIsGroup, WhereIsGroup + name,
            config.GetWhereIsCardUrl(asset), asset.GetGeneration(), &FileChecks::Picture);
        if (!allCardAssets.contains(name)) {
            allCardAssets[name] = std::make_unique<WhereIsCardAsset>(name, file);
        }
    }
}

void ResourceSubstitutionManager::LoadWhereIsTypesLevelConfig(
    const WhereIsTypesLevelConfig& config, const WhereIsLevelConfig& level)
{
    const File base = TryAddLevelIndependentAssets(WhereIsGroup, WhereIsGroup + config.whereIsBaseAb.name,
        config.GetWhereIsBaseAbUrl(), config.whereIsBaseAb.GetGeneration());
    const File adapter = TryAddLevelIndependentAssets(level.mapID, WhereIsGroup + level.level.name,
        config.GetWhereIsLevelUrl(level.level), level.level.GetGeneration());
    const File map = Find(level.mapID, BaseMapNameAssetID), scene = Find(level.mapID, SceneAssetNameAssetID);
    if (map && scene) {
        whereIsAsset = std::make_shared<WhereIsAsset>(map, scene, base, adapter);
    }
}

void ResourceSubstitutionManager::SetEventsAsset(std::string theme, std::vector<EventLevelData> todayLevels)
{
    eventsTheme = std::move(theme);
    eventsLevels = std::move(todayLevels);
    GetEventsAsset();
}

engine::Ref<EventsAsset> ResourceSubstitutionManager::GetEventsAsset()
{
    ReadNewLists();
    if (const auto config = AllConfigManager::eventsTypesLevelConfig()) {
        LoadEventsTypesLevelConfig(*config);
    }
    return eventsAsset.get();
}

void ResourceSubstitutionManager::LoadEventsTypesLevelConfig(const EventsTypesLevelConfig& config)
{
    EventsAsset::Maps maps;
    for (const EventLevelData& level : eventsLevels) {
        const File adapter = TryAddLevelIndependentAssets(
            EventsGroup, eventsTheme + "_AdapterAsset", config.GetAdapterUrl(level), level.AdapterGeneration());
        const File map = Find(level.map_id, BaseMapNameAssetID), scene = Find(level.map_id, SceneAssetNameAssetID);
        std::unique_ptr<EventsMapAsset>& set = allEventsMapAssets[level.scene_id];
        if (set == nullptr && map && scene) {
            set = std::make_unique<EventsMapAsset>(map, scene, adapter, level.scene_id);
        }
        if (set == nullptr) {
            engine::Log::Error(level.scene_id);
            engine::Log::Error("event 配置可能存在问题");
        } else {
            maps.push_back(set.get());
        }
    }
    if (eventsAsset == nullptr || eventsAsset->EventsMapAssets() != maps) { // else the set that others hold stays
        eventsAsset = std::make_shared<EventsAsset>(std::move(maps));
    }
    eventsAsset->TryDownLoad();
}

bool ResourceSubstitutionManager::IsEventsAssetReady() const
{
    return eventsAsset != nullptr && !eventsAsset->EventsMapAssets().empty() && eventsAsset->IsAvailable();
}

// Answers.

engine::Ref<LevelIndependentAssets> ResourceSubstitutionManager::GetLevelIndependentAssets(
    const std::string& mapId, const std::string& assetID)
{
    ReadNewLists();
    return Find(mapId, assetID);
}

engine::Ref<MapAsset> ResourceSubstitutionManager::GetMapAsset(const std::string& mapId)
{
    ReadNewLists();
    return FoundOrReport(mapAssets, mapId);
}

engine::Ref<MatchAsset> ResourceSubstitutionManager::GetMatchAsset(const std::string& mapId)
{
    ReadNewLists();
    return Found(allMatchAssets, mapId);
}

engine::Ref<CoinLevel> ResourceSubstitutionManager::GetCoinLevel(const std::string& mapId)
{
    ReadNewLists();
    return Found(allCoinLevel, mapId);
}

engine::Ref<MapPictureAsset> ResourceSubstitutionManager::GetMapPictureAsset(const std::string& mapId)
{
    ReadNewLists();
    return FoundOrReport(mapPictureAssets, mapId);
}

engine::Ref<ChallengeLevelResourceConfig> ResourceSubstitutionManager::GetChallengeLevelResourceData(
    ChallengeType type, const std::string& levelId)
{
    ReadNewLists();
    return Found(allChallengeLevelResourceData, { type, levelId });
}

engine::Ref<WhereIsCardAsset> ResourceSubstitutionManager::GetCardAssets(const std::string& cardName)
{
    ReadNewLists();
    return Found(allCardAssets, cardName);
}

void ResourceSubstitutionManager::RandomWhereIsAsset()
{
    ReadNewLists();
    if (whereIs != nullptr && !whereIs->allLevel.empty()) {
        LoadWhereIsTypesLevelConfig(*whereIs, GetRandomWhereIsLevelConfig(*whereIs));
    }
}

/// The name is older than the rule: they come in the order of the list.
const WhereIsLevelConfig& ResourceSubstitutionManager::GetRandomWhereIsLevelConfig(
    const WhereIsTypesLevelConfig& config) const
{
    const auto turn = NativeDataManager::GetNativeData<WhereIsLoadLevelData>();
    if (turn->showLeve < 0 || turn->showLeve >= std::ssize(config.allLevel)) {
        turn->showLeve = 0;
    }
    const WhereIsLevelConfig& level = config.allLevel[static_cast<std::size_t>(turn->showLeve++)];
    turn->Save(true);
    return level;
}

std::shared_ptr<WhereIsAsset> ResourceSubstitutionManager::GetWhereIsAsset()
{
    if (whereIsAsset == nullptr) {
        RandomWhereIsAsset();
    }
    return whereIsAsset;
}

std::shared_ptr<WhereIsAsset> ResourceSubstitutionManager::GetWhereIsAsset(const std::string& mapId)
{
    ReadNewLists();
    const auto levels = whereIs == nullptr ? std::vector<WhereIsLevelConfig>() : whereIs->allLevel;
    const auto level =
        std::find_if(levels.begin(), levels.end(), [&](const WhereIsLevelConfig& each) { return each.mapID == mapId; });
    if (level == levels.end()) {
        engine::Log::Error("没有：" + mapId + " 的地图");
        RandomWhereIsAsset();
    } else {
        LoadWhereIsTypesLevelConfig(*whereIs, *level);
    }
    return whereIsAsset;
}

// Fetching ahead.

void ResourceSubstitutionManager::OnCacheNextMap(const EventCacheNextMap& event)
{
    if (event.type == ELevelType::Find_It) {
        PreDownloadMapAsset(event.mapID);
    }
}

void ResourceSubstitutionManager::PreDownloadMapAsset(const std::string& mapId)
{
    const GameGlobalData& order = GameGlobalData::Instance();
    const int index = order.GetViewIndex(EMainType::Free, mapId);
    const std::string next = index < 0 ? std::string() : order.GetViewMapID(EMainType::Free, index + 1);
    if (!next.empty()) {
        if (const auto map = GetMapAsset(next)) {
            map->TryDownLoadAssets();
        }
    }
    if (const auto match = GetMatchAsset(mapId)) {
        match->TryDownLoadAssets();
    }
    if (const auto coins = GetCoinLevel(mapId)) {
        coins->TryDownLoad();
    }
}

// Making room.

void ResourceSubstitutionManager::CheckClearResource()
{
    if (!std::exchange(isCheck, true)) {
        CoroutineTools::Instance()->StartRoutine(CheckDisk());
    }
}

engine::Task<> ResourceSubstitutionManager::CheckDisk()
{
    co_await engine::Frames(1);
    try {
        const std::int64_t freeMegabytes = engine::Folders::FreeBytes() >> 20;
        engine::Log::Info("freeSpaceMB = " + std::to_string(freeMegabytes) + " MB");
        if (freeMegabytes < LeastFreeMegabytes) {
            ClearResource();
        }
    } catch (...) {
        engine::Log::Error(" CheckDisk " + engine::DescribeFailure(std::current_exception()));
        CrashReports::Report(std::current_exception());
    }
}

void ResourceSubstitutionManager::ClearResource()
{
    Analytics::DeleteResource();
    ReadNewLists();
    const auto deleteFile = [this](const std::string& mapId, const std::string& assetID) {
        if (const File file = Find(mapId, assetID)) {
            file->TryDelFile();
        }
    };

    engine::OrderedSet<std::string> kept; // maps on which other modes are played soon
    if (challenges != nullptr) {
        const auto progress = NativeDataManager::GetNativeData<ChallengeGameProgress>("ChallengeGameProgress");
        for (const auto& [type, levels] : challenges->allTypeBalloonLevels) {
            const int passed = progress->GetChallengeTypeProgress(type);
            for (int i = 0; i < std::min(passed + KeptAhead, static_cast<int>(levels.size())); ++i) {
                const ChallengeLevelData& level = levels[static_cast<std::size_t>(i)];
                if (i < passed - KeptBehind) {
                    deleteFile(level.map_id, GetChallengeAdapterAssetID(type, level.level_id));
                } else {
                    kept.Add(level.map_id);
                }
            }
        }
    }
    if (whereIs != nullptr) {
        for (const WhereIsLevelConfig& level : whereIs->allLevel) {
            kept.Add(level.mapID);
        }
    }
    if (const auto events = AllConfigManager::eventsTypesLevelConfig()) {
        for (const EventsTypeLevel& theme : events->allThemeLevels) {
            for (const EventLevelData& level : theme.Levels) {
                kept.Add(level.map_id);
            }
        }
    }

    const std::vector<std::string>& order = MainMapListViewManager::Instance().GetFreeViewList();
    const int mainLevel = PlayerDataMgr::Instance().playerData->GetMainLevel();
    for (int i = 0; i < std::min(mainLevel - KeptBehind, static_cast<int>(order.size())); ++i) {
        const std::string& map = order[static_cast<std::size_t>(i)];
        if (!kept.Contains(map)) {
            for (const char* file :
                { BaseMapNameAssetID, SceneAssetNameAssetID, AdapterAssetNameAssetID, TreasurePosAssetAssetID }) {
                deleteFile(map, file);
            }
        }
        for (const std::string& file :
            { std::string(MatchAdapterAssetID), std::string(MatchTreasurePosAssetID), GetCoinAdapterAssetID(map) }) {
            deleteFile(map, file);
        }
    }
}

} // namespace vistoro
