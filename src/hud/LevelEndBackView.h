#pragma once

#include "core/ViewBase.h"

namespace vistoro {

/// The festive backdrop behind the result of a level. The result closes it.
class LevelEndBackView : public ViewBase {
public:
    static void Describe(engine::Type<LevelEndBackView>& type);

    /// Brings it in. `covered` runs when nothing of the level is seen any more: the result may come, and the level go.
    static void Cover(engine::Action covered);

    std::string ClassName() const override { return {}; }
    std::string ViewName() const override { return {}; }
    EViewLayer ViewLayer() const override { return EViewLayer::PopLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::None; }
    void Back() override { } // the result in front of it leads on
};

} // namespace vistoro
