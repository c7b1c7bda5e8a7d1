#include "modes/findit/NewUserGuideView.h"

#include "core/CoreEvents.h"
#include "core/CoroutineTools.h"
#include "core/EventMgr.h"
#include "core/ViewAttribute.h"
#include "core/ViewMgr.h"
#include "core/YieldCommon.h"
#include "data/GameGlobalData.h"
#include "engine/anim/Tween.h"
#include "engine/input/Touches.h"
#include "engine/types/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "level/GameTouchManager.h"
#include "level/InteractionItem.h"
#include "level/LevelEvents.h"
#include "level/LevelManager.h"
#include "level/LevelViewBase.h"
#include "level/LoadingView.h"
#include "modes/findit/FinditLevelAndUI.h"
#include "services/Analytics.h"
#include "store/ads/ConsentView.h"
#include "widgets/TipShaderController.h"

namespace vistoro {

using engine::Ref;

namespace {

constexpr double FlightSeconds = 1; // until the find has landed in the list
constexpr double PinchSeconds = 2; // from then on any touch ends the last step
constexpr float StepFades = 0.2f;
constexpr float SecondsUntilTapsCount = 0.1f; // the touch that ends the lesson is no tap on the picture

void LetTapsCount()
{
    GameTouchManager::Instance()->HaveUIMask = false;
}

/// What a step has shown. The last step fades with the view.
void FadeAway(const Ref<engine::Object>& part)
{
    const auto group = part->GetComponent<engine::CanvasGroup>();
    group->SetBlocksInput(false);
    engine::FadeTo(group, 0, StepFades);
}

} // namespace

void NewUserGuideView::Describe(engine::Type<NewUserGuideView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/NewUserGuideView"));
    type.Field("_tipItemFindGuide", &NewUserGuideView::_tipItemFindGuide);
    type.Field("shield", &NewUserGuideView::shield);
    type.Field("_transCollectUIGuide", &NewUserGuideView::_transCollectUIGuide);
    type.Field("_transScaleGuide", &NewUserGuideView::_transScaleGuide);
    type.Field("fingers", &NewUserGuideView::fingers);
    type.Field("wheel", &NewUserGuideView::wheel);
    type.Operation("EndStep", &NewUserGuideView::EndStep);
}

void NewUserGuideView::OnShow(const ViewDatas&)
{
    ViewMgr::SetDisableBack(true);
    GameTouchManager::Instance()->HaveUIMask = true;
    StartRoutine(Teach());
}

void NewUserGuideView::OnClose()
{
    StopAllRoutines();
    GameTouchManager::IsScaleOPRaiseEvent() = GameTouchManager::IsTouchScaleOPRaiseEvent() = false;
    SetLevelScreenTakesTouches(true);
    ViewMgr::SetDisableBack(false);
    CoroutineTools::Instance()->DelayInvoke(&LetTapsCount, SecondsUntilTapsCount); // outlives this view
}

engine::Task<> NewUserGuideView::Teach()
{
    co_await engine::Until([] {
        const Ref<ViewMgr> views = ViewMgr::Instance();
        return !views->IsViewShow<LoadingView>() && !views->IsViewShow<ConsentView>();
    });
    co_await ShowItemFindGuide();
    co_await ShowCollectUIGuide();
    co_await ShowScaleGuide();
    GameGlobalData::LocalData().SetHavePassedNoviceGuidance(true);
    Analytics::NoviceGuidance_tutorial_3_next_clk();
    Analytics::NoviceGuidance_tutorial_complete();
    CloseSelf();
}

engine::Task<> NewUserGuideView::WaitForStep()
{
    isStepDone = false;
    co_await engine::Until([this] { return isStepDone; });
}

engine::Task<> NewUserGuideView::ShowItemFindGuide()
{
    Analytics::NoviceGuidance_tutorial_begin();
    co_await YieldCommon::wait0_5S;
    const auto shell = LevelManager::Instance()->ConvertActiveLevelViewBase<FinditLevelAndUI>();
    const Ref<engine::Object> thing = shell->MapLevel()->MoveToFirstItem({});
    if (!thing) {
        co_return; // all is found: the player left this lesson in an earlier visit
    }
    _tipItemFindGuide->ShowNoviceGuidanceHighLight(thing, { this, &NewUserGuideView::EndStep });
    co_await WaitForStep();
    FadeAway(&_tipItemFindGuide->GetObject());
    Analytics::NoviceGuidance_tutorial_1_next_clk();
    thing->FindComponent<InteractionItem>()->ShowEffect();
    co_await engine::Seconds(FlightSeconds);
}

engine::Task<> NewUserGuideView::ShowCollectUIGuide()
{
    Analytics::NoviceGuidance_tutorial_2_imp();
    _transCollectUIGuide->SetActive(true);
    co_await WaitForStep();
    FadeAway(_transCollectUIGuide);
    Analytics::NoviceGuidance_tutorial_2_next_clk();
}

engine::Task<> NewUserGuideView::ShowScaleGuide()
{
    Analytics::NoviceGuidance_tutorial_3_imp();
    shield->SetActive(false);
    SetLevelScreenTakesTouches(false);
    _transScaleGuide->SetActive(true);
    const bool hasWheel = engine::Touches::ComeFromMouse();
    fingers->SetActive(!hasWheel);
    wheel->SetActive(hasWheel);
    EventMgr::Instance().AddListener<EventTouchScale>({ this, &NewUserGuideView::OnTouchScale });
    GameTouchManager::IsScaleOPRaiseEvent() = true;
    const auto anyTouchCounts = [] { GameTouchManager::IsTouchScaleOPRaiseEvent() = true; };
    StartRoutine(engine::CallAfter(engine::Seconds(PinchSeconds), anyTouchCounts));
    co_await WaitForStep();
}

/// The touch that answers the question for consent, which may come late, is none on the picture.
void NewUserGuideView::OnTouchScale(const EventTouchScale&)
{
    if (!ViewMgr::Instance()->IsViewShow<ConsentView>()) {
        EndStep();
    }
}

void NewUserGuideView::SetLevelScreenTakesTouches(bool takes)
{
    const auto& shell = LevelManager::Instance()->ActiveLevelViewBase();
    if (const Ref<LevelViewBase> screen = shell ? shell->LevelViewBase() : Ref<LevelViewBase>()) {
        screen->SetViewClickable(takes);
    }
}

} // namespace vistoro
