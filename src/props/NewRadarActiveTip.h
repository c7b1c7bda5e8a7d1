#pragma once

#include "core/ViewBase.h"

namespace engine {
class Label;
}

namespace vistoro {

/// Reminds players of the radar when they enter a level, a few times a day at most.
class NewRadarActiveTip : public ViewBase {
public:
    static void Describe(engine::Type<NewRadarActiveTip>& type);
    static bool IsReady(); ///< they know the radar, and today's tips aren't used up

    std::string ClassName() const override { return "RadarGuideActivationView"; }
    std::string ViewName() const override { return "radar_guide_activation"; }
    EViewLayer ViewLayer() const override { return EViewLayer::PopLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::None; }

    void OnShow(const ViewDatas& datas) override;

private:
    engine::Ref<engine::Label> describeText;
};

} // namespace vistoro
