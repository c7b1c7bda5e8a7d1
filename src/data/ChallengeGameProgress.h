#pragma once

#include "core/GameTypes.h"
#include "data/NativeDataBase.h"
#include "engine/types/DateTime.h"
#include "engine/types/OrderedMap.h"

#include <optional>

namespace vistoro {

/// How far the player is with each kind of challenge. Ask for it by the name
/// "ChallengeGameProgress".
class ChallengeGameProgress : public NativeDataBase<ChallengeGameProgress> {
public:
    static void Describe(engine::Type<ChallengeGameProgress>& type);

    engine::OrderedMap<ChallengeType, int> challengeTypeProgress; ///< highest passed level
    engine::OrderedMap<ChallengeType, int> challengeTypeLoadedProgress; ///< highest opened level
    std::optional<engine::DateTime> openChallengeLevelTime; ///< when the offer of the day was last used
    bool isOpenChallengeLevel = false;

    void Init() override;

    bool IsOpenChallengeLevelDay(); ///< today's offer was used
    int GetChallengeTypeProgress(ChallengeType type);
    void SetChallengeTypePassLevel(ChallengeType type, int progress);
    bool GetIsReplay(ChallengeType type, int index) const;
    int GetChallengeTypeLoadedProgress(ChallengeType type) const;
    void SetChallengeTypeLoadedProgress(ChallengeType type, int index); ///< never lowers it
};

} // namespace vistoro
