#pragma once

#include "core/ViewBase.h"

namespace vistoro {

/// How the radar works, in three pictures that come one after the other. A tap closes it.
class NewRadarHelpView : public ViewBase {
public:
    static void Describe(engine::Type<NewRadarHelpView>& type);

    std::string ClassName() const override { return ""; }
    std::string ViewName() const override { return ""; }
    EViewLayer ViewLayer() const override { return EViewLayer::TipLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::None; }

    void OnShow(const ViewDatas& datas) override;

private:
    std::vector<engine::Ref<engine::Object>> steps; // in their order
    float waitTime = 0.3f; // seconds of each
};

} // namespace vistoro
