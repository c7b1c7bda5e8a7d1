#pragma once

#include "core/ViewBase.h"

namespace vistoro {

/// Asks whoever leaves a level with a started radar: its level would be lost. Shown with what
/// leaves the level.
class NewRadarExitTip : public ViewBase {
public:
    static void Describe(engine::Type<NewRadarExitTip>& type);

    std::string ClassName() const override { return {}; }
    std::string ViewName() const override { return {}; }
    EViewLayer ViewLayer() const override { return EViewLayer::PopLayer; }
    EViewShow ViewShow() const override { return EViewShow::Fade; }
    EViewClose ViewClose() const override { return EViewClose::Fade; }

    void OnShow(const ViewDatas& datas) override;

private:
    void OnExitButtonClick();

    engine::Action leave;
};

} // namespace vistoro
