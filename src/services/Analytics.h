#pragma once

#include "core/GameTypes.h"
#include "engine/types/Vector.h"
#include "sdk/Values.h"

#include <string>

namespace vistoro {

/// The level that an event is about.
struct LevelPlace {
    GameType gameType = GameType::None;
    EMainType eMainType = EMainType::Free;
    std::string mapID; ///< or the id of a challenge or events level
    int level = 0; ///< the player's count of levels, from 1
    int index = 0; ///< of the level in its list, from 0
    ChallengeType challenge = ChallengeType::None;
};

/// Tells the publisher what players do: one operation for each event, called with
/// plain arguments by the feature that it is about.
class Analytics {
public:
    static constexpr const char* PropertyHint = "hint";
    static constexpr const char* PropertyHourglasses = "hourglasses";
    static constexpr const char* PropertySubscriptionUser = "subscription_user";
    static constexpr const char* PropertyBattery = "battery";
    static constexpr const char* PropertyCompass = "compass";
    static constexpr const char* PropertyAD = "no_ads";

    static void LogEvent(const std::string& name, const Talvo::EventData& data = {});
    static void SetUserProperty(const std::string& name, const std::string& value);
    /// Nothing when either text is empty.
    static void SetCurrentScreen(const std::string& screenName, const std::string& className);

    // Levels. Durations are in seconds.

    enum class StartType { replay = 0, play = 1, continue_ = 2 };
    enum class ELevelItemType { popup = 0, use = 1 }; ///< the store opened, or the player had one
    enum class MapDownloadStep { congratulation, level_reward, map_download };
    enum class LevelResult { success, fail, exit }; ///< only challenges fail
    enum class EStaminaGetType { iad = 0, rads_stamina_x = 1, item = 2, level_end = 3 };

    static void SelectContent(const LevelPlace& place); ///< a level is being opened
    /// A challenge is being opened, from the list of its kind or from the home screen.
    static void ChallengesSelectContent(const LevelPlace& place, bool isFromHome);
    static void ChallengeTutorialClk(const LevelPlace& place); ///< the player has read the rules
    static void HpOut(const LevelPlace& place); ///< there is no energy for this challenge
    /// Its files must be fetched first, or can't be. `challenge` matters for challenges only.
    static void DownloadingPopupImp(const LevelPlace& place, ChallengeType challenge = ChallengeType::None);
    static void NoWifiPopupImp(const LevelPlace& place, ChallengeType challenge = ChallengeType::None);
    /// `levelNumber` is the place in a day of events, from 1; 0 in other modes.
    static void LevelLoading(const LevelPlace& place, double duration, int levelNumber = 0);
    static void LevelStart(const LevelPlace& place, bool isContinue, StartType startType, int playCount);
    /// `time` was spent in the level now, `levelDuration` since it was last passed. `homePosition` is the place
    /// among the free maps of the home screen, from 1; 0 when it isn't there.
    static void LevelEnd(const LevelPlace& place, LevelResult result, double time, double levelDuration, int revive,
        int homePosition = 0);
    /// The number is its place in the run, from 1.
    static void DailyEventsStart(const std::string& sceneID, int levelNumber);
    static void DailyEventsEnd(const std::string& sceneID, int levelNumber, bool isSuccess, double time);
    static void TreasureFind(const LevelPlace& place, const std::string& treasureID, engine::Vector2 position);
    static void LevelHintClk(const LevelPlace& place, ELevelItemType itemType);
    static void LevelHintSuccess(const LevelPlace& place);
    static void LevelHourglassesClk(const LevelPlace& place, ELevelItemType itemType);
    static void CompassClick(const LevelPlace& place, ELevelItemType itemType);
    static void CompassUseSuccess(const LevelPlace& place);
    static void CompassUseResult(const LevelPlace& place, int findCount);

    // The classic radar, and the films that are offered for it.
    static void RadarBubImp(const LevelPlace& place, int residueCount);
    static void RadarBubClk(int remainTime); ///< seconds that the offer had left
    static void RadarGet(const LevelPlace& place);
    static void RadarSuccess(const LevelPlace& place);
    static void RadarResult(const LevelPlace& place, int findCount, bool isGuide);

    /// What started the radar, or lifted it by a level.
    enum class ERadar2Activation { IncentiveVideo = 1, UseItem = 2, FirstUseFree = 3, Free = 4 };
    static void Radar2Activation(const LevelPlace& place, ERadar2Activation kind);
    static void AcceleratedScan(const LevelPlace& place, ERadar2Activation kind, int radarLevel);
    static void Radar2Click(const LevelPlace& place);
    static void Radar2FindSuccess(const LevelPlace& place); ///< the player asked for a target
    /// Seconds that the scan took, and that the player looked for its target.
    static void Radar2Scan(const LevelPlace& place, int scanningTime, int rangeDuration);
    static void BatteryClk(const LevelPlace& place, ELevelItemType itemType);
    static void BatteryUseSuccess(const LevelPlace& place, bool isActivation, int balance);
    static void SettlementImp(const std::string& mapID, MapDownloadStep step);
    static void NewPictureUnlockImp(const LevelPlace& next, bool toNextLevel);
    static void NewPictureHomeClk(const LevelPlace& place); ///< and from a result back home
    /// `level` is that of the time quest, from 1; `time` the whole seconds that its target took.
    static void TimeQuestImp(GameType gameType, int level);
    static void TimeQuestFinish(GameType gameType, int level, int findCount, int time);
    /// `streak` finds without a miss, `special` of them asked for by the time quest, in `time` seconds.
    static void PrefectQuestFinishAnalyticsEvent(int findCount, int streak, int time, bool isDone, int special);
    static void StaminaGet(const LevelPlace& place, EStaminaGetType source, int count, int balance, int multiplier);

    /// The coins of a chest were taken; with a film a multiple of them.
    static void RewardChestClick(const LevelPlace& place, const std::string& chest, int multiplier);
    static void RewardChestPageOpen(const LevelPlace& place, int grade, std::int64_t secondsLeft);
    static void ChestClkShowBubble(int grade); ///< what is in this chest?
    static void IadPopImp(const LevelPlace& place); ///< the vitality ran out
    static void IadPopClk(bool isIads); ///< and came back with an ad, or with a film

    static void HPPoints(const std::string& category, int before, int hp, int after); ///< energy for challenges

    enum class ESettingSource { settings = 0, game_pause = 1 }; ///< where a switch was turned
    static void Setting(const std::string& event, ESettingSource source, bool isOn);

    // The very first gestures on a picture are told once.
    static bool IS_FIRST_DRAG();
    static bool IS_FIRST_ZOOM();
    static void FirstDrag(const LevelPlace& place, double time);
    static void FirstZoom(const LevelPlace& place, double time);

    // The store. Its views tell under which category they stand, see `TalvoSDKService::SetIAPCategory`.

    static void IAPImp(); ///< something is offered
    static void IAPClose();
    static void IAPClick(const std::string& category, const std::string& product);
    /// The subscription offer: where it was opened, and what it recommends ("week", "month", "year", "no_ad").
    static void IAPSubscriptionImp(const std::string& category, const std::string& product);
    static void IAPSubscriptionClose(const std::string& category);
    static void NoAdsPopupClose(const LevelPlace& place);
    /// The first prop store; `hasLargest`: with the largest pack.
    static void ItemStorePopupImg(PropsType prop, bool hasLargest);

    /// How the player came by props. In events, the names of films and of coins paid in a prop store say so.
    enum class PropSource {
        rads,
        item_coin_trade,
        level_store,
        level_coin_trade,
        home_store,
        home_coin_trade,
        subscribe_mon
    };
    /// Outside levels the place is an empty one. `product`: the store's id of what was bought.
    static void PropGet(
        PropsType prop, PropSource source, int count, const LevelPlace& place, const std::string& product = {});
    static void PropRadsClk(PropsType prop, const LevelPlace& place); ///< a film for a prop, please

    // Gift packs. Their numbers stand in the player's records.

    enum class EGifType { level_store = 0, level_trade = 1, home_store = 2 }; ///< where it was bought
    enum class EEndMethodPreType { first_end = 0, buy_end = 1, time_end = 2 }; ///< how the offer before it ended
    static void GiftpackPopupType(const LevelPlace& place, bool isAutoShow);
    /// `buyCount` with this one.
    static void GiftPackGet(const LevelPlace& place, EGifType gifType, int buyCount, const std::string& product,
        EEndMethodPreType endMethodPreType);
    static void GiftPackGetSuccess(const LevelPlace& place); ///< the first of the cheapest ones

    // The program.

    static void NetConnection(bool isNetConnected);
    static void DeleteResource(); ///< downloaded level files were cleared
    static void RestoreProgress(bool isSuccess);
    static void RestorePopUpViewAnalyticsEvent(const std::string& clickType);

    static void EarnVirtualCurrency(
        const std::string& currency, int value, const std::string& itemCategory, int balance);
    static void EarnVirtualCurrency(const std::string& currency, int value, const std::string& itemCategory,
        int balance, const std::string& levelName);
    static void SpendVirtualCurrency(const std::string& currency, const std::string& levelName, int value,
        int treasureCount, const std::string& itemCategory, int balance, const std::string& itemName);

private:
    friend class FirebaseUtil;
    static void InitAnalytics();
};

} // namespace vistoro
