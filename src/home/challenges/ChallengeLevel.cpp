#include "home/challenges/ChallengeLevel.h"

#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "engine/ui/RawImage.h"
#include "modes/OpenLevel.h"
#include "modes/challenge/ChallengeRoad.h"
#include "modes/challenge/MapLevelChallenge.h"

namespace vistoro {

void OpenChallenge(const engine::Ref<ChallengeLevelResourceData>& level, bool isFromHome)
{
    if (level && ChallengeRoad::HasEnergy()) {
        Analytics::ChallengesSelectContent(PlaceOf(*level), isFromHome);
    }
    OpenLevel(ChallengeRoad::Entrance(level, isFromHome));
}

void ChallengeLevel::Describe(engine::Type<ChallengeLevel>& type)
{
    type.Base<engine::Component>();
    type.Field("text", &ChallengeLevel::text);
    type.Field("lockMask", &ChallengeLevel::lockMask);
    type.Field("loading", &ChallengeLevel::loading);
    type.Field("thumbnailRawImage", &ChallengeLevel::thumbnailRawImage);
    type.Operation("OnOpen", &ChallengeLevel::OnOpen);
}

void ChallengeLevel::ReFreshData(const engine::Ref<ChallengeLevelResourceData>& level)
{
    challengeLevelResourceData = level;
    hasThumbnail = false;
    text->SetText(std::to_string(level->Index() + 1));
    lockMask->SetActive(ChallengeRoad::Passed(level->ChallengeType()) < level->Index());
    level->TryDownLoad();
    level->TryMoveFirst();
}

void ChallengeLevel::OnUpdate()
{
    if (!challengeLevelResourceData) {
        return;
    }
    if (!hasThumbnail && challengeLevelResourceData->ThumbnailIsAvailable()) {
        hasThumbnail = true;
        challengeLevelResourceData->SetThumbnail(thumbnailRawImage);
    }
    loading->SetActive(!challengeLevelResourceData->IsAvailable());
}

void ChallengeLevel::OnOpen()
{
    if (!lockMask->IsActive()) {
        OpenChallenge(challengeLevelResourceData, false);
    }
}

} // namespace vistoro
