#include "modes/challenge/ChallengeGameExitView.h"

#include "core/ViewAttribute.h"
#include "engine/types/Type.h"
#include "level/GameTouchManager.h"
#include "modes/challenge/ChallengeLevelView.h"
#include "modes/challenge/ChallengeRoad.h"
#include "modes/challenge/MapLevelChallenge.h"

namespace vistoro {

void ChallengeGameExitView::Describe(engine::Type<ChallengeGameExitView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/ChallengeGameExitView"));
    type.Operation("OnYes", &ChallengeGameExitView::OnYes);
}

void ChallengeGameExitView::OnShow(const ViewDatas& datas)
{
    ViewBase::OnShow(datas);
    GameTouchManager::Instance()->StopTouch();
}

void ChallengeGameExitView::OnClose()
{
    ViewBase::OnClose();
    GameTouchManager::Instance()->StartTouch();
}

void ChallengeGameExitView::OnYes()
{
    CloseSelf();
    if (const engine::Ref<ChallengeLevelView> view = ChallengeLevelView::Running()) {
        view->ReportEnd(Analytics::LevelResult::exit);
        ChallengeRoad::GoBack(*view->Level().Data());
    }
}

} // namespace vistoro
