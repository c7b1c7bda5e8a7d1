#pragma once

namespace vistoro {

/// The choices that events tell of, as their callers name them. They stand apart from the events, so that a
/// header which only names one needn't know all events. Every room of `Analytics` offers them as its own:
/// `Analytics::StartType`.
struct EventKinds {
    // Levels.

    enum class LevelChooseAct { imp, unlock, refresh, enter };
    enum class StartType { replay = 0, play = 1, continue_ = 2 };
    enum class LevelResult { success, fail, exit }; ///< only challenges fail
    enum class MapDownloadStep { congratulation, level_reward, map_download };

    // Props and radars.

    enum class ELevelItemType { popup = 0, use = 1 }; ///< the store opened, or the player had one
    /// What started the radar that grows, or lifted it by a level.
    enum class ERadar2Activation { IncentiveVideo = 1, UseItem = 2, FirstUseFree = 3, Free = 4 };

    // What is won and bought.

    /// How the player came by a prop. In events, the names of films and of coins paid in a prop store say so.
    enum class PropSource {
        rads,
        item_coin_trade,
        level_store,
        level_coin_trade,
        home_store,
        home_coin_trade,
        subscribe_mon
    };
    enum class EStaminaGetType { iad = 0, rads_stamina_x = 1, item = 2, level_end = 3 };
    enum class EGifType { level_store = 0, level_trade = 1, home_store = 2 }; ///< where a gift pack was bought
    enum class EEndMethodPreType { first_end = 0, buy_end = 1, time_end = 2 }; ///< how the offer before it ended

    // The program.

    enum class ESettingSource { settings = 0, game_pause = 1 }; ///< where a switch was turned
    enum class EMapDownloadResultFrom { settlement = 0, collection = 1 }; ///< the end of a level, or the folder
    enum class MapDownloadResultResult { success = 0, failure1 = 1, failure2 = 2 }; ///< 1: it was not allowed
};

} // namespace vistoro
