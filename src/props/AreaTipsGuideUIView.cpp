#include "props/AreaTipsGuideUIView.h"

#include "core/CoreEvents.h"
#include "core/EngineExtensions.h"
#include "core/EventMgr.h"
#include "core/ViewAttribute.h"
#include "engine/input/Touches.h"
#include "engine/types/Type.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "widgets/TipShaderController.h"

namespace vistoro {

namespace {

constexpr std::size_t ThirdEntry = 2; // away from the screen's edge
constexpr int AboveTheDark = 700; // sorting order

} // namespace

void AreaTipsGuideUIView::Describe(engine::Type<AreaTipsGuideUIView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("AreaTipsGuideUIView"));
    type.Field("spotlight", &AreaTipsGuideUIView::spotlight);
    type.Field("GuideRoot1", &AreaTipsGuideUIView::GuideRoot1);
    type.Field("GuideRoot2", &AreaTipsGuideUIView::GuideRoot2);
    type.Field("GuideRoot3", &AreaTipsGuideUIView::GuideRoot3);
    type.Operation("StepTree", &AreaTipsGuideUIView::StepTree);
}

/// A finger that still swipes the bar would take the wanted entry out of sight, where nobody can tap it.
void AreaTipsGuideUIView::OnShow(const ViewDatas&)
{
    constexpr int FramesToLift = 2;
    engine::Touches::ReleaseAll();
    EngineExtensions::StartDelayed(*this, FramesToLift, { this, &AreaTipsGuideUIView::StepOne });
}

void AreaTipsGuideUIView::StepOne()
{
    EventMgr::Instance().Raise(AreaTipRequestTargetItemEvent(ThirdEntry, targets));
    if (!targets.item) {
        CloseSelf();
        return;
    }
    spotlight->ShowNoviceGuidanceHighLight(targets.item, { this, &AreaTipsGuideUIView::StepTwo });
}

void AreaTipsGuideUIView::StepTwo()
{
    for (const engine::Ref<engine::Object>& part : GuideRoot1) {
        part->SetActive(false);
    }
    GuideRoot2->SetActive(true);
    spotlight->ShowNoviceGuidanceHighLight(targets.item, { this, &AreaTipsGuideUIView::StepTree }); // it stays lit
    targets.item->FindComponent<engine::Button>()->Press(); // as if it had got the tap
    targets.bubble->AddComponent<engine::Canvas>()->SetSortingOrder(AboveTheDark);
}

void AreaTipsGuideUIView::StepTree()
{
    engine::Destroy(targets.bubble->GetComponent<engine::Canvas>());
    EventMgr::Instance().Raise(ResetLevelBottomItemTip());
    if (!targets.miniMap || !targets.miniMap->IsActive()) {
        CloseSelf();
        return;
    }
    GuideRoot2->SetActive(false);
    for (const engine::Ref<engine::Object>& part : GuideRoot3) {
        part->SetActive(true);
    }
    spotlight->ShowNoviceGuidanceHighLight(targets.miniMap, { this, &AreaTipsGuideUIView::CloseSelf });
}

} // namespace vistoro
