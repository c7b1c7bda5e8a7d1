#include "data/ChallengeGameProgress.h"

#include "core/TimeUtil.h"
#include "engine/types/Type.h"

namespace vistoro {

void ChallengeGameProgress::Describe(engine::Type<ChallengeGameProgress>& type)
{
    type.Field("challengeTypeProgress", &ChallengeGameProgress::challengeTypeProgress);
    type.Field("challengeTypeLoadedProgress", &ChallengeGameProgress::challengeTypeLoadedProgress);
    type.Field("openChallengeLevelTime", &ChallengeGameProgress::openChallengeLevelTime);
    type.Field("isOpenChallengeLevel", &ChallengeGameProgress::isOpenChallengeLevel);
}

void ChallengeGameProgress::Init()
{
    if (!openChallengeLevelTime) {
        openChallengeLevelTime = engine::DateTime();
        Save(true);
    }
}

bool ChallengeGameProgress::IsOpenChallengeLevelDay()
{
    const bool isFromToday =
        openChallengeLevelTime && !openChallengeLevelTime->IsNone() && TimeUtil::IsToday(*openChallengeLevelTime);
    isOpenChallengeLevel = isOpenChallengeLevel && isFromToday;
    return isOpenChallengeLevel;
}

int ChallengeGameProgress::GetChallengeTypeProgress(ChallengeType type)
{
    if (!challengeTypeProgress.Contains(type)) {
        challengeTypeProgress.Set(type, 0);
        Save(false);
    }
    return challengeTypeProgress.At(type);
}

void ChallengeGameProgress::SetChallengeTypePassLevel(ChallengeType type, int progress)
{
    challengeTypeProgress.Set(type, progress);
    Save(true);
}

bool ChallengeGameProgress::GetIsReplay(ChallengeType type, int index) const
{
    const int* loaded = challengeTypeLoadedProgress.Find(type);
    return loaded != nullptr && *loaded >= index;
}

int ChallengeGameProgress::GetChallengeTypeLoadedProgress(ChallengeType type) const
{
    const int* loaded = challengeTypeLoadedProgress.Find(type);
    return loaded == nullptr ? 0 : *loaded;
}

void ChallengeGameProgress::SetChallengeTypeLoadedProgress(ChallengeType type, int index)
{
    int& loaded = challengeTypeLoadedProgress[type];
    if (index >= loaded) {
        loaded = index;
        Save(true);
    }
}

} // namespace vistoro
