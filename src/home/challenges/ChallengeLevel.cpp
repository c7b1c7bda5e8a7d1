#include "home/challenges/ChallengeLevel.h"

#include "core/ILUtil.h"
#include "core/TipView.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "engine/ui/RawImage.h"
#include "modes/ShowProgressLevel.h"
#include "modes/challenge/ChallengeRoad.h"
#include "modes/challenge/MapLevelChallenge.h"

namespace vistoro {

void OpenChallenge(const engine::Ref<ChallengeLevelResourceData>& level, bool isFromHome)
{
    if (!level) {
        return;
    }
    if (!ChallengeRoad::HasEnergy()) {
        Analytics::HpOut(PlaceOf(*level));
        TipUtil::ShowTip(ILUtil::Translate("insufficient_energy"));
        return;
    }
    Analytics::ChallengesSelectContent(PlaceOf(*level), isFromHome);
    const auto open = [level, isFromHome] { ChallengeRoad::Open(level, isFromHome); };
    if (level->IsAvailable()) {
        open();
    } else {
        ShowProgressLevelBase::ShowView(std::make_shared<ShowProgressLevelChallenge>(level, open));
    }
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
