#pragma once

#include "core/ViewBase.h"

namespace vistoro {

/// Blocks the screen while the store has the word. Only the end of the purchase closes it.
class IAPLoadingView : public ViewBase {
public:
    static void Describe(engine::Type<IAPLoadingView>& type);

    std::string ClassName() const override { return "IAPLoadingView"; }
    std::string ViewName() const override { return "iap_loading"; }
    EViewLayer ViewLayer() const override { return EViewLayer::PopLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::None; }
    bool DontDestroy() const override { return true; }

    void Back() override { }
    void OnUpdate() override; ///< closes when it was loaded too late
};

} // namespace vistoro
