#pragma once

#include "core/ViewBase.h"
#include "engine/types/Curve.h"

namespace engine {
class Label;
} // namespace engine

namespace vistoro {

class PropBar;
class ViewVeil;

/// The radar was started or has reached another level: its picture pops up and flies to its
/// button, which then shows the new level.
class RadarImageFlyEffect : public ViewBase {
public:
    static void Describe(engine::Type<RadarImageFlyEffect>& type);

    std::string ClassName() const override { return ""; }
    std::string ViewName() const override { return ""; }
    EViewLayer ViewLayer() const override { return EViewLayer::PopLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::None; }

    void OnShow(const ViewDatas& datas) override;
    void Back() override { }

private:
    engine::Task<> Fly(engine::Ref<PropBar> bar);

    engine::Ref<ViewVeil> bgImage;
    engine::Ref<engine::Object> mainImageTransform;
    engine::Ref<engine::Label> levelText;
    engine::Ref<engine::Object> flyCenter; // bends the flight
    engine::Ref<engine::Object> effect;
    engine::Curve animationCurve; // of the pop-up
};

} // namespace vistoro
