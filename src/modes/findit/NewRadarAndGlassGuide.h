#pragma once

#include "core/ViewBase.h"

namespace engine {
class LocalizedLabel;
}
namespace GamePlay {
class TipShaderController;
}

namespace vistoro {

/// Teaches a prop when it has just come into the bar: its button is lit, and a tap on it ends
/// the lesson. Shown with the `PropType` it explains; the radar has a second lesson, after the
/// first find that it has led to: then `true` follows.
///
/// First uses are gifts: the magnifier's search, the radar's start. A lesson counts as given when they
/// were used; whoever leaves earlier gets it again in the next visit.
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
    void Radar(bool isSecond);
    void OnRadarTapped(bool isSecond);

    engine::Ref<GamePlay::TipShaderController> spotlight;
    engine::Ref<engine::LocalizedLabel> tipText;
};

} // namespace vistoro
