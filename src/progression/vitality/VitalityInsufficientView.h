#pragma once

#include "core/ViewBase.h"

namespace engine {
class Label;
}

namespace vistoro {

class HorizontalBgTextLayout;
class VitalityFilmButton;
struct LevelPopViewCloseEvent;

/// The vitality has run out, and an ad is due. As the settings say, it comes after a short word
/// about it, or the player chooses: the ad, or a film that brings more. Where neither is to be
/// had, the player just goes on.
class VitalityInsufficientView : public ViewBase {
public:
    static void Describe(engine::Type<VitalityInsufficientView>& type);

    std::string ClassName() const override;
    std::string ViewName() const override;
    EViewLayer ViewLayer() const override { return EViewLayer::PopLayer; }
    EViewShow ViewShow() const override { return EViewShow::Fade; }
    EViewClose ViewClose() const override { return EViewClose::None; }

    void OnClickResetButton(); ///< the ad, for the first time
    void OnClickInsertButton(); ///< the ad

    void OnInitView() override;
    void OnShow(const ViewDatas& datas) override;
    void OnClose() override;
    void Back() override { }

private:
    engine::Task<> Announce();
    void TryShowInterstitial(engine::Action seen);
    void OnFilmSeen();
    void OnLevelClosed(const LevelPopViewCloseEvent&) { CloseSelf(); }

    engine::Ref<engine::Object> planA; ///< the word about it
    engine::Ref<engine::Object> fast_planB; ///< for players who don't know the vitality yet
    engine::Ref<engine::Object> last_planB; ///< the choice
    engine::Ref<engine::Label> insertAddVitalityText;
    engine::Ref<HorizontalBgTextLayout> insertRow;
    engine::Ref<VitalityFilmButton> film;

    bool isFirst = false;
    bool isIads = false; // it ended with the ad
};

} // namespace vistoro
