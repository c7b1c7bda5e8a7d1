#pragma once

#include "engine/async/Task.h"

#include <cstdint>

namespace engine {
template <class T> class Type;
}

namespace vistoro {

/// What this device remembers of its player and never sends to the cloud: what was
/// seen, rated, unlocked. Kept by `GameGlobalData` in one small file.
///
/// Setters save. Whoever writes a public field calls `SaveData`, or `AsyncSaveData`
/// for changes that come in bursts.
class LocalData {
public:
    static void Describe(engine::Type<LocalData>& type);

    int showRateNeedFindTreasureNo = 0; ///< finds until the rating prompt may show again
    int playerRateNums = 0; ///< how often the player has rated
    int continuousRate5StarNums = 0; ///< five-star answers in a row
    bool canShowAppReview = false; ///< the store's own review may be offered
    int showAppReviewNeedFindTreasureNo = 0; ///< finds until it may
    std::int64_t lastEventTimestamp = 0; ///< when the last events day was marked
    std::int64_t lastGameTimestamp = 0; ///< of the last start
    int nonIAPCoin = 0; ///< all coins ever earned; set through `GameGlobalData`
    int iapCoin = 0; ///< all coins ever bought; the same
    std::int64_t lastIAPTimestamp = 0; ///< of the last purchase
    bool deleteOnceEventsABAssets = false; ///< the old folder of the events is gone
    bool likeVistoro = false; ///< visited the social page and got the gift

    bool HavePassedNoviceGuidance() const { return _havePassedNoviceGuidance; }
    void SetHavePassedNoviceGuidance(bool value);
    bool IsUnlockedEvents() const { return _isUnlockedEvents; }
    void SetIsUnlockedEvents(bool value);
    bool IsNewDay() const { return _isNewDay; } ///< this start is the first of its day
    void SetIsNewDay(bool value);
    bool IsFirstEnterTheGame() const { return _isFirstEnterTheGame; } ///< the first map was never opened
    void SetIsFirstEnterTheGame(bool value);
    bool HaveShowMatchDescriptionPageView() const { return _haveShowMatchDescriptionPageView; }
    void SetHaveShowMatchDescriptionPageView(bool value);
    bool HaveSeeInterAD() const { return _haveSeeInterAD; }
    void SetHaveSeeInterAD(bool value);
    std::int64_t LastRateTimestamp() const { return _lastRateTimestamp; }
    void SetLastRateTimestamp(std::int64_t value);
    bool HaveFinishRate() const { return _haveFinishRate; }
    void SetHaveFinishRate(bool value);
    bool CollectRedPoint() const { return collectRedPoint; }
    void SetCollectRedPoint(bool value);
    bool HaveRate5() const { return _haveRate5; }

    bool IsMoreLastRatePopDays() const; ///< enough days since the last answer to ask again
    void RecordRateData(bool haveRate5);
    void UpdatePayTimestamp();
    void ResetRateFindTreasureNo(); ///< not saved, like the next two
    void MinusRateFindTreasureNo();
    void MinusAppReviewFindTreasureNo();
    void ResetContinuousRate5StarNums();

    void SaveData() const;
    /// In the next frame, with all that has changed by then.
    void AsyncSaveData();
    void SaveWaitingData(); ///< what that frame would save, now

private:
    engine::Task<> SaveInNextFrame();

    bool _haveSeeInterAD = false;
    bool _haveFinishRate = false;
    bool _haveRate5 = false;
    std::int64_t _lastRateTimestamp = 0;
    bool _isUnlockedEvents = false;
    bool _havePassedNoviceGuidance = false;
    bool _haveShowMatchDescriptionPageView = false;
    bool _isFirstEnterTheGame = true;
    bool _isNewDay = false;
    bool collectRedPoint = true;
    bool _isAsyncSave = false; // waits for the next frame
};

} // namespace vistoro
