#pragma once

#include "core/ViewBase.h"

namespace GamePlay {
class TipShaderController;
}

namespace vistoro {

/// The compass is new in the bar: its button is lit, and the tap on it is its first use.
class CompassGuideUIView : public ViewBase {
public:
    static void Describe(engine::Type<CompassGuideUIView>& type);

    std::string ClassName() const override { return ""; }
    std::string ViewName() const override { return ""; }
    EViewLayer ViewLayer() const override { return EViewLayer::TipLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::None; }

    void OnShow(const ViewDatas& datas) override;
    void Back() override { }

private:
    engine::Ref<GamePlay::TipShaderController> spotlight;
};

} // namespace vistoro
