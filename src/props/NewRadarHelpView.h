#pragma once

#include "core/ViewBase.h"

namespace vistoro {

/// How the radar works, in three steps. A tap closes it.
class NewRadarHelpView : public ViewBase {
public:
    static void Describe(engine::Type<NewRadarHelpView>& type);

    std::string ClassName() const override { return ""; }
    std::string ViewName() const override { return ""; }
    EViewLayer ViewLayer() const override { return EViewLayer::TipLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::None; }
};

} // namespace vistoro
