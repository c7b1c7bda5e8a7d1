#include "home/challenges/ChallengeLevel.h"

#include "engine/render/Texture.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "engine/ui/RawImage.h"
#include "modes/OpenLevel.h"
#include "modes/challenge/ChallengeRoad.h"
#include "modes/challenge/MapLevelChallenge.h"
#include "services/Analytics.h"

namespace vistoro {

void OpenChallenge(const engine::Ref<ChallengeLevelResourceData>& level, bool isFromHome)
{
    if (level && (!isFromHome || ChallengeRoad::HasEnergy())) {
        Analytics::ChallengesSelectContent(PlaceOf(*level), isFromHome);
    }
    OpenLevel(ChallengeRoad::Entrance(level, isFromHome));
}

void ChallengeLevel::Describe(engine::Type<ChallengeLevel>& type)
{
    type.Base<engine::Component>();
    type.Field("text", &ChallengeLevel::text);
    type.Field("passed", &ChallengeLevel::passed);
    type.Field("next", &ChallengeLevel::next);
    type.Field("lockMask", &ChallengeLevel::lockMask);
    type.Field("loading", &ChallengeLevel::loading);
    type.Field("thumbnailRawImage", &ChallengeLevel::thumbnailRawImage);
    type.Operation("OnOpen", &ChallengeLevel::OnOpen);
}

void ChallengeLevel::ReFreshData(const engine::Ref<ChallengeLevelResourceData>& level)
{
    challengeLevelResourceData = level;
    text->SetText(std::to_string(level->Index() + 1));
    const int passedCount = ChallengeRoad::Passed(level->ChallengeType());
    passed->SetActive(level->Index() < passedCount);
    next->SetActive(level->Index() == passedCount);
    lockMask->SetActive(level->Index() > passedCount);
    thumbnailRawImage->SetTexture({});
    loading->SetActive(true);
    level->GetThumbnail({ this, [this, level](const engine::Ref<engine::Texture>& picture, const std::string&) {
                             if (level == challengeLevelResourceData) { // else the card shows another level by now
                                 thumbnailRawImage->SetTexture(picture);
                                 loading->SetActive(false);
                             }
                         } });
}

void ChallengeLevel::HurryPicture()
{
    if (const auto files = challengeLevelResourceData->ChallengeLevelResourceConfig()) {
        files->Thumbnail().TryMoveFirst();
    }
}

void ChallengeLevel::OnOpen()
{
    if (!lockMask->IsActive()) {
        OpenChallenge(challengeLevelResourceData, false);
    }
}

// A row.

void ChallengeRow::Describe(engine::Type<ChallengeRow>& type)
{
    type.Base<ListCell>();
    type.Field("levels", &ChallengeRow::levels);
    type.Field("comingSoon", &ChallengeRow::comingSoon);
}

void ChallengeRow::Show(ChallengeType type, int row)
{
    const int count = ChallengeRoad::LevelCount(type);
    int index = row * LevelsInRow;
    comingSoon->SetActive(count < index + LevelsInRow);
    for (const engine::Ref<ChallengeLevel>& level : levels) {
        level->GetObject().SetActive(index < count);
        if (index < count) {
            level->ReFreshData(ChallengeLevelResourceData::GetChallengeLevelResourceData(type, index));
        }
        ++index;
    }
}

void ChallengeRow::HurryPictures()
{
    for (auto level = levels.rbegin(); level != levels.rend(); ++level) {
        if ((*level)->GetObject().IsActive()) {
            (*level)->HurryPicture();
        }
    }
}

} // namespace vistoro
