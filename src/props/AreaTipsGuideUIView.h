#pragma once

#include "core/ViewBase.h"
#include "level/AreaTipEvents.h"

namespace GamePlay {
class TipShaderController;
}

namespace vistoro {

/// Explains the zone hints: the player taps a lit entry of the bar, sees what the bubble over
/// it says, and gets to know the small map.
class AreaTipsGuideUIView : public ViewBase {
public:
    static void Describe(engine::Type<AreaTipsGuideUIView>& type);

    std::string ClassName() const override { return ""; }
    std::string ViewName() const override { return ""; }
    EViewLayer ViewLayer() const override { return EViewLayer::TipLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::None; }

    void OnShow(const ViewDatas& datas) override;
    void Back() override { }

private:
    void StepOne();
    void StepTwo();
    void StepTree();

    engine::Ref<GamePlay::TipShaderController> spotlight;
    // What belongs to each step alone.
    std::vector<engine::Ref<engine::Object>> GuideRoot1, GuideRoot3;
    engine::Ref<engine::Object> GuideRoot2;
    AreaTipTargets targets;
};

} // namespace vistoro
