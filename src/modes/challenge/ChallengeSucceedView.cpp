#include "modes/challenge/ChallengeSucceedView.h"

#include "core/ILUtil.h"
#include "core/MusicManager.h"
#include "core/TextTools.h"
#include "core/ViewAttribute.h"
#include "core/ViewMgr.h"
#include "engine/text/Label.h"
#include "engine/text/LocalizedLabel.h"
#include "engine/types/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "hud/LevelEndBackView.h"
#include "level/LevelManager.h"
#include "modes/OpenLevel.h"
#include "modes/challenge/ChallengeRoad.h"
#include "modes/challenge/ChallengeTypeItemData.h"
#include "modes/challenge/MapLevelChallenge.h"
#include "services/Analytics.h"
#include "store/ADExtension.h"

namespace vistoro {

void ChallengeSucceedView::Describe(engine::Type<ChallengeSucceedView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/ChallengeSucceedView"));
    type.Field("mainImage", &ChallengeSucceedView::mainImage);
    type.Field("descriptionText", &ChallengeSucceedView::descriptionText);
    type.Field("continueButton", &ChallengeSucceedView::continueButton);
    type.Field("closeButton", &ChallengeSucceedView::closeButton);
    type.Operation("OnContinue", &ChallengeSucceedView::OnContinue);
    type.Operation("OnLeave", &ChallengeSucceedView::OnLeave);
}

void ChallengeSucceedView::OnShow(const ViewDatas& datas)
{
    ViewBase::OnShow(datas);
    challengeLevelResourceData = datas.Get<engine::Ref<ChallengeLevelResourceData>>(0);
    const bool isNew = datas.Get<bool>(1);
    const ChallengeType type = challengeLevelResourceData->ChallengeType();
    const int next = challengeLevelResourceData->Index() + 1;
    const bool hasNext = isNew && next < ChallengeRoad::LevelCount(type);
    MusicManager::Instance()->PlayEffectMusic(ESoundType::Success);
    mainImage->SetSprite(ChallengeTypeItemData::Of(type).mainSprite);
    engine::LocalizedLabel::Write(descriptionText, [type, next, hasNext] {
        return Line({ ChallengeTypeItemData::GetChallengeTypeTutorialTitle(type, hasNext ? next + 1 : next), " ",
            ILUtil::Translate(hasNext ? "unlocked" : "complete_text") });
    });

    if (const auto level = ChallengeLevelResourceData::GetChallengeLevelResourceData(type, next); hasNext && level) {
        level->TryDownLoad(); // without its files "Continue" leads back to the list
        level->TryMoveFirst();
    }

    // The next level can only open when this one has gone.
    continueButton->SetActive(false);
    closeButton->SetActive(false);
    LevelManager::Instance()->UnLoadCurrentLevelAndUi({ this, [this, hasNext] {
                                                           continueButton->SetActive(hasNext);
                                                           closeButton->SetActive(true);
                                                       } });
}

void ChallengeSucceedView::OnContinue()
{
    if (ChallengeRoad::HasEnergy()) {
        ADExtension::ShowInterstitialBefore({ this, &ChallengeSucceedView::OpenNext });
    } else {
        OpenNext(); // no ad before a refusal
    }
}

void ChallengeSucceedView::OpenNext()
{
    const auto next = ChallengeLevelResourceData::GetChallengeLevelResourceData(
        challengeLevelResourceData->ChallengeType(), challengeLevelResourceData->Index() + 1);
    const engine::Action close(this, &ChallengeSucceedView::CloseSelf);
    const bool isOpening = OpenLevelNow(ChallengeRoad::Entrance(next, false), { .opened = close, .failed = close });
    Analytics::NewPictureUnlockImp(PlaceOf(*challengeLevelResourceData), isOpening);
    if (isOpening) {
        ViewCanvasGroup()->SetInteractable(false); // it stays until the curtain opens
    } else {
        Leave();
    }
}

void ChallengeSucceedView::OnLeave()
{
    if (closeButton->IsActive()) {
        ADExtension::ShowInterstitialBefore({ this, &ChallengeSucceedView::Leave });
    }
}

void ChallengeSucceedView::Leave()
{
    Analytics::NewPictureHomeClk(PlaceOf(*challengeLevelResourceData));
    CloseSelf();
    ChallengeRoad::ShowLevels(*challengeLevelResourceData);
}

void ChallengeSucceedView::OnClose()
{
    ViewBase::OnClose();
    MusicManager::Instance()->StopEffectMusic(ESoundType::Success);
    ViewMgr::Instance()->CloseView<LevelEndBackView>();
}

} // namespace vistoro
