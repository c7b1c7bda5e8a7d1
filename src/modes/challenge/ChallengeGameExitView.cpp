#include "modes/challenge/ChallengeGameExitView.h"

#include "core/ViewAttribute.h"
#include "engine/types/Type.h"
#include "modes/challenge/ChallengeLevelView.h"
#include "modes/challenge/ChallengeRoad.h"
#include "modes/challenge/MapLevelChallenge.h"
#include "store/ADExtension.h"

namespace vistoro {

void ChallengeGameExitView::Describe(engine::Type<ChallengeGameExitView>& type)
{
    type.Base<ExitView>();
    type.Attribute(ViewAttribute("Views/ChallengeGameExitView"));
}

void ChallengeGameExitView::OnYes()
{
    ADExtension::ShowInterstitialBefore({ this, &ChallengeGameExitView::Leave });
}

void ChallengeGameExitView::Leave()
{
    CloseSelf();
    if (const engine::Ref<ChallengeLevelView> view = ChallengeLevelView::Running()) {
        view->ReportEnd(EventKinds::LevelResult::exit);
        ChallengeRoad::GoBack(*view->Level().Data());
    }
}

} // namespace vistoro
