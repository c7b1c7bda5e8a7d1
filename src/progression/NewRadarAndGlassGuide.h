#pragma once

#include "core/ViewBase.h"

namespace GamePlay {
class TipShaderController;
}

namespace vistoro {

/// Teaches a prop when it has just come into the bar: its button is lit, and a tap on it ends
/// the lesson. Shown with the `PropType` it explains.
///
/// The first search with the magnifier is a gift: it costs none.
class NewRadarAndGlassGuide : public ViewBase {
public:
    static void Describe(engine::Type<NewRadarAndGlassGuide>& type);

    std::string ClassName() const override { return ""; }
    std::string ViewName() const override { return ""; }
    EViewLayer ViewLayer() const override { return EViewLayer::TipLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::None; }

    void OnShow(const ViewDatas& datas) override;
    void Back() override { }

private:
    void Glass1();
    void OnGlassTapped();

    engine::Ref<GamePlay::TipShaderController> spotlight;
};

} // namespace vistoro
