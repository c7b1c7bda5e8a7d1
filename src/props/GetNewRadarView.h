#pragma once

#include "core/ViewBase.h"

namespace engine {
class Label;
}

namespace vistoro {

/// Hands the radar to the player: as a gift for many finds, or for a battery. No screen opens
/// it at present.
class GetNewRadarView : public ViewBase {
public:
    static void Describe(engine::Type<GetNewRadarView>& type);

    /// Shown with one of these; without, it is `Battery`.
    enum class Mode {
        Battery, ///< starts the radar, or lifts it by a level
        Claim, ///< it was started for the player
        Guide, ///< as `Battery`, with some batteries as a gift and no way around
    };

    std::string ClassName() const override { return ""; }
    std::string ViewName() const override { return ""; }
    EViewLayer ViewLayer() const override { return EViewLayer::PopLayer; }
    EViewShow ViewShow() const override { return EViewShow::Fade; }
    EViewClose ViewClose() const override { return EViewClose::Fade; }

    void OnShow(const ViewDatas& datas) override;
    void OnUpdate() override;
    void Back() override;

private:
    void OnUseButtonClick();
    void OnHelpButtonClick();

    engine::Ref<engine::Label> text, useText, batterCountText;
    engine::Ref<engine::Object> battery, closeButton, hand;
    Mode mode = Mode::Battery;
};

} // namespace vistoro
