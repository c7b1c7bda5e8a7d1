#pragma once

#include "core/ViewBase.h"

namespace vistoro {

/// The festive backdrop behind the result of a level.
class LevelEndBackView : public ViewBase {
public:
    static void Describe(engine::Type<LevelEndBackView>& type);

    std::string ClassName() const override { return {}; }
    std::string ViewName() const override { return {}; }
    EViewLayer ViewLayer() const override { return EViewLayer::PopLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::None; }
    void Back() override { } // the result in front of it leads on
};

} // namespace vistoro
