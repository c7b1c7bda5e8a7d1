#include "modes/challenge/ChallengeDescriptionView.h"

#include "core/ViewAttribute.h"
#include "engine/text/Label.h"
#include "engine/text/LocalizedLabel.h"
#include "engine/types/Type.h"
#include "engine/ui/Image.h"
#include "modes/challenge/ChallengeLevelView.h"
#include "modes/challenge/ChallengeTypeItemData.h"
#include "modes/challenge/MapLevelChallenge.h"
#include "services/Analytics.h"

namespace vistoro {

void ChallengeDescriptionView::Describe(engine::Type<ChallengeDescriptionView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/ChallengeDescriptionView"));
    type.Field("bg", &ChallengeDescriptionView::bg);
    type.Field("mainText", &ChallengeDescriptionView::mainText);
    type.Field("description", &ChallengeDescriptionView::description);
    type.Field("typeText", &ChallengeDescriptionView::typeText);
}

void ChallengeDescriptionView::OnShow(const ViewDatas& datas)
{
    ViewBase::OnShow(datas);
    if (const engine::Ref<ChallengeLevelView> view = ChallengeLevelView::Running()) {
        const MapLevelChallenge& level = view->Level();
        const ChallengeType type = level.Data()->ChallengeType();
        bg->SetSprite(ChallengeTypeItemData::Of(type).descriptionSprite);
        engine::LocalizedLabel::Write(mainText, [type, number = level.Data()->Index() + 1] {
            return ChallengeTypeItemData::GetChallengeTypeTutorialTitle(type, number);
        });
        engine::LocalizedLabel::Write(description, [type, total = level.FindAllCount(), seconds = level.LevelTime()] {
            return ChallengeTypeItemData::GetChallengeTypeDescriptions(type, total, seconds);
        });
        engine::LocalizedLabel::Write(
            typeText, [type] { return ChallengeTypeItemData::GetGetChallengeItemName(type); });
    }
}

void ChallengeDescriptionView::OnClose()
{
    ViewBase::OnClose();
    if (const engine::Ref<ChallengeLevelView> view = ChallengeLevelView::Running()) {
        Analytics::ChallengeTutorialClk(view->Level().Place());
    }
}

} // namespace vistoro
