#pragma once

#include "content/ChallengeLevelResourceConfig.h"
#include "content/EventsAsset.h"
#include "content/MapAsset.h"
#include "content/MapPictureAsset.h"
#include "content/WhereIsAsset.h"
#include "core/Singleton.h"
#include "data/AllConfigManager.h"

#include <map>
#include <memory>

namespace vistoro {

struct EventCacheNextMap;

/// Knows the files of every level, by map and mode, from the level lists. Each file is
/// here once and shared by all sets that need it. Files and sets stay for the run: lists
/// that arrive later only add to them.
class ResourceSubstitutionManager : public Singleton<ResourceSubstitutionManager>, public engine::Tracked {
public:
    void Init() override;

    /// New lists of maps are read at the first question about a map. Thousands of them take longer
    /// than a frame has: this reads them bit by bit, while the player sees the splash screen.
    engine::Task<> ReadAhead();

    // By map. A map on no list has none; the first and the last say so in the log.

    engine::Ref<MapAsset> GetMapAsset(const std::string& mapId);
    engine::Ref<MatchAsset> GetMatchAsset(const std::string& mapId);
    engine::Ref<CoinLevel> GetCoinLevel(const std::string& mapId);
    engine::Ref<MapPictureAsset> GetMapPictureAsset(const std::string& mapId);

    engine::Ref<ChallengeLevelResourceConfig> GetChallengeLevelResourceData(
        ChallengeType type, const std::string& levelId);

    // The Where-is levels come in turn, also over several runs of the game.

    void RandomWhereIsAsset(); ///< goes on to the next one
    std::shared_ptr<WhereIsAsset> GetWhereIsAsset(); ///< the current one, or null
    /// For developers: the one on this map; when there is none, the log says so and the next one comes.
    std::shared_ptr<WhereIsAsset> GetWhereIsAsset(const std::string& mapId);
    engine::Ref<WhereIsCardAsset> GetCardAssets(const std::string& cardName);

    /// Today's levels have been drawn, or a developer has chosen others.
    void SetEventsAsset(std::string theme, std::vector<EventLevelData> todayLevels);
    /// The set of today's levels, as the lists are now; what it lacks is queued for download
    /// at each call. None until the list of event levels is loaded.
    engine::Ref<EventsAsset> GetEventsAsset();
    bool IsEventsAssetReady() const; ///< only looks

    engine::Ref<LevelIndependentAssets> GetLevelIndependentAssets(const std::string& mapId, const std::string& assetID);

    /// Once in a run: when the disk is nearly full, deletes the files of levels that the
    /// player has left far behind. They come again when they are needed.
    void CheckClearResource();
    void ClearResource(); ///< that deletion, whatever the disk says

    // Names of files within a map.

    static constexpr const char* BaseMapNameAssetID = "MapAsset";
    static constexpr const char* SceneAssetNameAssetID = "SceneAsset";
    static constexpr const char* AdapterAssetNameAssetID = "AdapterAsset";
    static constexpr const char* TreasurePosAssetAssetID = "TreasurePosAsset.json";
    static constexpr const char* MatchAdapterAssetID = "AdapterAssetMatch";
    static constexpr const char* MatchTreasurePosAssetID = "TreasurePosAssetMatch.json";
    static std::string GetCoinAdapterAssetID(const std::string& mapId) { return mapId + "_coin.ab"; }
    static std::string GetMainThumbnailNameAssetID(const std::string& mapId) { return mapId + ".bundle"; }
    static std::string GetMapPictureAssetID(const std::string& mapId) { return "picture_" + mapId + ".bundle"; }
    static std::string GetChallengeAdapterAssetID(ChallengeType type, const std::string& levelId);
    static std::string GetChallengeThumbnailAssetID(ChallengeType type, const std::string& levelId);

private:
    using File = engine::Ref<LevelIndependentAssets>;

    /// A list of maps, and how many of them are read.
    struct MapList {
        std::shared_ptr<const MainConfige> maps;
        std::size_t read = 0;
    };

    void ReadNewLists();
    void TakeNewMaps();
    bool ReadMaps(std::size_t most); ///< false: that was the last one
    void LoadMap(const LevelData& level);
    void LoadChallengeLevelConfig(const ChallengeTypesLevelConfig& config);
    void LoadWhereIsCard(const WhereIsTypesLevelConfig& config);
    void LoadWhereIsTypesLevelConfig(const WhereIsTypesLevelConfig& config, const WhereIsLevelConfig& level);
    void LoadEventsTypesLevelConfig(const EventsTypesLevelConfig& config);
    const WhereIsLevelConfig& GetRandomWhereIsLevelConfig(const WhereIsTypesLevelConfig& config) const;
    /// The file of this name. The first one to ask settles its address and generation.
    File TryAddLevelIndependentAssets(const std::string& mapId, const std::string& assetID, const std::string& url,
        const std::string& generation, const FileCheck& check = FileChecks::LevelBundle());
    File Find(const std::string& mapId, const std::string& assetID) const; ///< none when nobody added it

    void OnCacheNextMap(const EventCacheNextMap& event);
    void PreDownloadMapAsset(const std::string& mapId);
    engine::Task<> CheckDisk();

    std::map<std::string, std::map<std::string, std::unique_ptr<LevelIndependentAssets>>> allLevelIndependentAssets;
    std::map<std::string, std::unique_ptr<MapAsset>> mapAssets;
    std::map<std::string, std::unique_ptr<MatchAsset>> allMatchAssets;
    std::map<std::string, std::unique_ptr<CoinLevel>> allCoinLevel;
    std::map<std::string, std::unique_ptr<MapPictureAsset>> mapPictureAssets;
    std::map<std::pair<ChallengeType, std::string>, std::unique_ptr<ChallengeLevelResourceConfig>>
        allChallengeLevelResourceData;
    std::map<std::string, std::unique_ptr<WhereIsCardAsset>> allCardAssets;
    std::shared_ptr<WhereIsAsset> whereIsAsset;
    std::map<std::string, std::unique_ptr<EventsMapAsset>> allEventsMapAssets; // by scene id
    std::shared_ptr<EventsAsset> eventsAsset;
    std::string eventsTheme;
    std::vector<EventLevelData> eventsLevels; // today's
    bool isCheck = false; // the disk was looked at

    // The lists that are read already, or being read.
    MapList normal, premium;
    std::shared_ptr<const ChallengeTypesLevelConfig> challenges;
    std::shared_ptr<const WhereIsTypesLevelConfig> whereIs;
};

} // namespace vistoro
