#pragma once

#include "content/ChallengeLevelResourceData.h"
#include "engine/ui/RecyclingList.h"

namespace engine {
class Label;
class RawImage;
} // namespace engine

namespace vistoro {

/// Opens a challenge level; what is missing of its files comes first, behind a popup.
void OpenChallenge(const engine::Ref<ChallengeLevelResourceData>& level, bool isFromHome);

/// A level in the list of a challenge's levels.
class ChallengeLevel : public engine::Component {
public:
    static void Describe(engine::Type<ChallengeLevel>& type);

    /// Only its picture is fetched: the level itself comes when the player asks for it.
    void ReFreshData(const engine::Ref<ChallengeLevelResourceData>& level);
    void HurryPicture(); ///< before all that wait
    void OnOpen(); ///< its button

private:
    engine::Ref<engine::Label> text;
    engine::Ref<engine::Object> passed, next, lockMask, loading; // one of the first three shows
    engine::Ref<engine::RawImage> thumbnailRawImage;

    engine::Ref<ChallengeLevelResourceData> challengeLevelResourceData;
};

/// A row of that list. After the last level comes a card that promises more.
class ChallengeRow : public engine::ListCell {
public:
    static void Describe(engine::Type<ChallengeRow>& type);

    static constexpr int LevelsInRow = 3;

    void Show(ChallengeType type, int row);
    void HurryPictures(); ///< the first one first

private:
    std::vector<engine::Ref<ChallengeLevel>> levels;
    engine::Ref<engine::Object> comingSoon;
};

} // namespace vistoro
