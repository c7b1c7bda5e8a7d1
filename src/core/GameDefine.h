#pragma once

#include "core/GameTypes.h"
#include "engine/types/Vector.h"

#include <cstdint>
#include <string>
#include <vector>

namespace engine {
class ObjectPool;
}

namespace vistoro {

/// Every sound of the game. `GameDefine::GetSoundName` names its clip.
enum class ESoundType {
    None = 0,
    Bg = 1,
    ButtonClick = 2,
    Hint = 3,
    Success = 4,
    TreasureCollect = 5,
    TreasureClick = 6,
    TreasureClickError = 7,
    Balloon = 8,
    CountDown = 9,
    CountDownFail = 10,
    ChestOpen = 11,
    CoinCollect = 12,
    AudioCountDown = 13,
    audio_click_error = 14,
    audio_event_success = 15,
    audio_get_prop = 16,
    audio_unlock_area = 17,
    audio_click_coin = 18,
    audio_radar_tips = 19,
    audio_radar = 20,
    button_1_new = 21,
    button_2_new = 22,
    coin_hit_01 = 23,
    coin_hit_02 = 24,
    coin_hit_03 = 25,
    coin_hit_04 = 26,
    coin_hit_05 = 27,
    leida_unlock = 28,
    good = 29,
    nice = 30,
    amazing = 31,
    sweep_away = 32,
    ka = 33,
    area_opens = 34,
    compass_starts = 35,
    zone_bubble = 36,
    spark = 37,
    day_star = 38,
    speech = 39,
    mystery_revealed = 40,
    card_won = 41,
    owl = 42,
};

/// Names and numbers that several features share.
class GameDefine {
public:
    static const std::string& dataRootPath(); ///< the folder of everything that is stored
    static const std::string& GameGlobalLocalData(); ///< the file of `LocalData`
    static const std::string& GameConfigDir();

    /// So many finds in a Find-it level bring the next map's download.
    static constexpr int MainFindTreasureNumTriggerAssetCache = 125;
    /// The way that found things fly to the chest, between its ends. Empty until a level's
    /// scene has given it; kept from then on.
    static std::vector<engine::Vector3>& TreasureCollectEffectTweenPath();

    // Groups of cached bundles.
    static constexpr const char* ABCategory_MainThumbnail = "MainThumbnail";
    static constexpr const char* ABCategory_MapPicture = "MapPicture";
    static constexpr const char* ABCategory_ChallengeThumbnail = "ChallengeThumbnail";

    // The shared pool and the templates in it.
    static constexpr const char* PoolName_Common = "common";
    static constexpr const char* PoolTemplate_LevelChestWidget = "LevelChestWidget";
    static constexpr const char* PoolTemplate_radarBoxTimeButtonWidget = "RadarBoxTimeButtonWidget";
    static constexpr const char* PoolTemplate_PropsItemWidget = "PropsItemWidget";
    static constexpr const char* PoolTemplate_TreasureSprite = "TreasureSprite";
    static constexpr const char* PoolTemplate_TreasureNum = "TreasureNum";
    static constexpr const char* PoolTemplate_CollectItem = "collect_item";

    static constexpr const char* LOG_TAG_UPLOAD = "Upload";
    static constexpr const char* TAG_CLOUDMASK = "CloudMask"; ///< colliders that keep taps from what lies behind
    static constexpr const char* MusicSettingDataFile = "MusicSettingData";
    static constexpr int MonthSubscriptionRewardPropNum = 10;
    static constexpr float FindTreasureSmallEffectFly2ChestTime = 1; ///< seconds
    static constexpr float FindTreasureBigEffectFly2ChestTime = 2;

    static const std::string& GetSoundName(ESoundType eSoundType);
    static engine::ObjectPool& CommonPool();

    /// When a level's files were last replaced; the smallest number: never.
    static std::int64_t GetLevelResourcesLastTimeStamp(ELevelType levelType, const std::string& id);
    static void SetLevelResourcesLastTimeStamp(ELevelType levelType, const std::string& id, std::int64_t stamp);
};

} // namespace vistoro
