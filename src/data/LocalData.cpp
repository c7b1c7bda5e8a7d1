#include "data/LocalData.h"

#include "core/CoroutineTools.h"
#include "core/FileTools.h"
#include "core/GameDefine.h"
#include "core/SerializeTools.h"
#include "core/TimeUtil.h"
#include "data/GameConfig.h"
#include "data/GameRateConfig.h"

namespace vistoro {

void LocalData::Describe(engine::Type<LocalData>& type)
{
    // In the order of the file.
    type.Field("_haveSeeInterAD", &LocalData::_haveSeeInterAD).SetByData();
    type.Field("_haveFinishRate", &LocalData::_haveFinishRate).SetByData();
    type.Field("_haveRate5", &LocalData::_haveRate5).SetByData();
    type.Field("_lastRateTimestamp", &LocalData::_lastRateTimestamp).SetByData();
    type.Field("showRateNeedFindTreasureNo", &LocalData::showRateNeedFindTreasureNo);
    type.Field("playerRateNums", &LocalData::playerRateNums);
    type.Field("continuousRate5StarNums", &LocalData::continuousRate5StarNums);
    type.Field("canShowAppReview", &LocalData::canShowAppReview);
    type.Field("showAppReviewNeedFindTreasureNo", &LocalData::showAppReviewNeedFindTreasureNo);
    type.Field("_isUnlockedEvents", &LocalData::_isUnlockedEvents).SetByData();
    type.Field("lastEventTimestamp", &LocalData::lastEventTimestamp);
    type.Field("_havePassedNoviceGuidance", &LocalData::_havePassedNoviceGuidance).SetByData();
    type.Field("_haveShowMatchDescriptionPageView", &LocalData::_haveShowMatchDescriptionPageView).SetByData();
    type.Field("_isFirstEnterTheGame", &LocalData::_isFirstEnterTheGame).SetByData();
    type.Field("_isNewDay", &LocalData::_isNewDay).SetByData();
    type.Field("lastGameTimestamp", &LocalData::lastGameTimestamp);
    type.Field("nonIAPCoin", &LocalData::nonIAPCoin);
    type.Field("iapCoin", &LocalData::iapCoin);
    type.Field("lastIAPTimestamp", &LocalData::lastIAPTimestamp);
    type.Field("deleteOnceEventsABAssets", &LocalData::deleteOnceEventsABAssets);
    type.Field("collectRedPoint", &LocalData::collectRedPoint).SetByData();
    type.Field("likeVistoro", &LocalData::likeVistoro);
}

void LocalData::SetHavePassedNoviceGuidance(bool value)
{
    _havePassedNoviceGuidance = value;
    SaveData();
}
void LocalData::SetIsUnlockedEvents(bool value)
{
    _isUnlockedEvents = value;
    SaveData();
}
void LocalData::SetIsNewDay(bool value)
{
    _isNewDay = value;
    SaveData();
}
void LocalData::SetIsFirstEnterTheGame(bool value)
{
    _isFirstEnterTheGame = value;
    SaveData();
}
void LocalData::SetHaveShowMatchDescriptionPageView(bool value)
{
    _haveShowMatchDescriptionPageView = value;
    SaveData();
}

// These are set again and again to what they are.

void LocalData::SetHaveSeeInterAD(bool value)
{
    if (std::exchange(_haveSeeInterAD, value) != value) {
        SaveData();
    }
}
void LocalData::SetLastRateTimestamp(std::int64_t value)
{
    if (std::exchange(_lastRateTimestamp, value) != value) {
        SaveData();
    }
}
void LocalData::SetHaveFinishRate(bool value)
{
    if (std::exchange(_haveFinishRate, value) != value) {
        SaveData();
    }
}
void LocalData::SetCollectRedPoint(bool value)
{
    if (std::exchange(collectRedPoint, value) != value) {
        SaveData();
    }
}

bool LocalData::IsMoreLastRatePopDays() const
{
    const std::int64_t seconds = TimeUtil::GetCurrentTimeStamp() - _lastRateTimestamp;
    return seconds < 0 // the clock was wrong then
        || seconds / TimeUtil::DAY_TO_SECOND >= GameConfig::GetConfig<GameRateConfig>()->last_pop_gap_days;
}

void LocalData::RecordRateData(bool haveRate5)
{
    _haveFinishRate = true;
    _haveRate5 = haveRate5;
    _lastRateTimestamp = TimeUtil::GetCurrentTimeStamp();
    SaveData();
}

void LocalData::UpdatePayTimestamp()
{
    lastIAPTimestamp = TimeUtil::GetCurrentTimeStamp();
    SaveData();
}

void LocalData::ResetRateFindTreasureNo()
{
    showRateNeedFindTreasureNo = GameConfig::GetConfig<GameRateConfig>()->finish_treasures_no;
}

void LocalData::MinusRateFindTreasureNo()
{
    if (showRateNeedFindTreasureNo <= 0) {
        ResetRateFindTreasureNo();
    }
    --showRateNeedFindTreasureNo;
}

void LocalData::MinusAppReviewFindTreasureNo()
{
    if (showAppReviewNeedFindTreasureNo <= 0) {
        showAppReviewNeedFindTreasureNo = GameConfig::GetConfig<GameRateConfig>()->app_review_treasures_no;
    }
    --showAppReviewNeedFindTreasureNo;
}

void LocalData::ResetContinuousRate5StarNums()
{
    continuousRate5StarNums = 0;
    AsyncSaveData();
}

void LocalData::SaveData() const
{
    FileTools::WriteTextFileLater(GameDefine::GameGlobalLocalData(), SerializeTools::EngineJsonObjToString(*this));
}

void LocalData::AsyncSaveData()
{
    if (!std::exchange(_isAsyncSave, true)) {
        CoroutineTools::Instance()->StartRoutine(SaveInNextFrame());
    }
}

engine::Task<> LocalData::SaveInNextFrame()
{
    co_await engine::Frames(1);
    SaveWaitingData();
}

void LocalData::SaveWaitingData()
{
    if (std::exchange(_isAsyncSave, false)) {
        SaveData();
    }
}

} // namespace vistoro
