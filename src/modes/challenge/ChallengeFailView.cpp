#include "modes/challenge/ChallengeFailView.h"

#include "core/MusicManager.h"
#include "core/ViewAttribute.h"
#include "engine/text/Label.h"
#include "engine/text/LocalizedLabel.h"
#include "engine/types/Format.h"
#include "engine/types/Type.h"
#include "engine/ui/Image.h"
#include "level/LevelManager.h"
#include "modes/challenge/ChallengeLevelView.h"
#include "modes/challenge/ChallengeRoad.h"
#include "modes/challenge/ChallengeTypeItemData.h"
#include "modes/challenge/MapLevelChallenge.h"
#include "props/HourglassesProp.h"
#include "services/FirebaseUtil.h"
#include "store/ADExtension.h"

namespace vistoro {

void ChallengeFailView::Describe(engine::Type<ChallengeFailView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/ChallengeFailView"));
    type.Field("mainImage", &ChallengeFailView::mainImage);
    type.Field("title", &ChallengeFailView::title);
    type.Field("addTimeText", &ChallengeFailView::addTimeText);
    type.Field("hourglasses", &ChallengeFailView::hourglasses);
    type.Operation("OnHourglass", &ChallengeFailView::OnHourglass);
    type.Operation("OnMissOut", &ChallengeFailView::OnMissOut);
}

void ChallengeFailView::OnInitView()
{
    hourglasses->InitPropPanel();
}

void ChallengeFailView::OnShow(const ViewDatas& datas)
{
    ViewBase::OnShow(datas);
    SwallowFirstTaps(WhileTapping);
    MusicManager::Instance()->PlayEffectMusic(ESoundType::CountDownFail);
    addTimeText->SetText(engine::Format("+{0} s", FirebaseUtil::HourglassAddTime()));
    if (const engine::Ref<ChallengeLevelView> view = ChallengeLevelView::Running()) {
        const ChallengeLevelResourceData& level = *view->Level().Data();
        mainImage->SetSprite(ChallengeTypeItemData::Of(level.ChallengeType()).failSprite);
        engine::LocalizedLabel::Write(title, [type = level.ChallengeType(), number = level.Index() + 1] {
            return ChallengeTypeItemData::GetChallengeTypeTutorialTitle(type, number);
        });
    }
}

void ChallengeFailView::OnHourglass()
{
    const engine::Ref<ChallengeLevelView> view = ChallengeLevelView::Running();
    if (view && hourglasses->Use()) {
        view->AddTime();
        CloseSelf();
    }
}

void ChallengeFailView::OnMissOut()
{
    ADExtension::ShowInterstitialBefore({ this, &ChallengeFailView::GiveUp });
}

void ChallengeFailView::GiveUp()
{
    CloseSelf();
    if (const engine::Ref<ChallengeLevelView> view = ChallengeLevelView::Running()) {
        view->ReportEnd(EventKinds::LevelResult::fail);
        ChallengeRoad::ShowLevels(*view->Level().Data());
        LevelManager::Instance()->UnLoadCurrentLevelAndUi();
    }
}

} // namespace vistoro
