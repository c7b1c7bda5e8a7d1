/*
 * Declares a popup that tells ViewBase its names, its layer and its ways of showing and closing
 * through overridden getters.
 */
#pragma once

#include "core/ViewBase.h"

namespace engine {
class Button;
}

namespace vistoro {

/// Says that there is no network connection.
class NoWifiPopupView : public ViewBase {
public:
    static void Describe(engine::Type<NoWifiPopupView>& type);

    std::string ClassName() const override { return "NoWifiPopupView"; }
    std::string ViewName() const override { return "no_wifi_popup"; }
    EViewLayer ViewLayer() const override { return EViewLayer::TipLayer; }
    EViewShow ViewShow() const override { return EViewShow::Scale; }
    EViewClose ViewClose() const override { return EViewClose::None; }

    void OnInitView() override;

private:
    // Describe registers both by name, so a further button field needs a line of its own there.
    engine::Ref<engine::Button> btnClose, cloButton;
};

} // namespace vistoro
