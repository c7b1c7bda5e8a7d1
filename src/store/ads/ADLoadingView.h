#pragma once

#include "core/ViewBase.h"

namespace engine {
class Button;
}

namespace vistoro {

class RotateSelf;

/// Waits for a film that the player chose to watch, and for its end. Whoever has waited long enough may
/// leave.
class ADLoadingView : public ViewBase {
public:
    static void Describe(engine::Type<ADLoadingView>& type);

    /// `reward` runs when the film was seen, `cancel` in any case when this view closes.
    void SetData(std::string category, engine::Action reward, engine::Action cancel);

    std::string ClassName() const override { return "ADLoadingView"; }
    std::string ViewName() const override { return "ad_loading"; }
    EViewLayer ViewLayer() const override { return EViewLayer::TipLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::None; }
    bool DontDestroy() const override { return true; }

    void OnInitView() override;
    void OnShow(const ViewDatas& datas) override;
    void OnClose() override;
    void Back() override { }
    void OnUpdate() override;

private:
    void ShowFilm();
    void WaitAnew();
    engine::Task<> OfferCancel();

    engine::Ref<engine::Button> _btnCacnel;
    engine::Ref<RotateSelf> _loadImage;

    std::string _category; // the place in the game that asked
    engine::Action _rewardRewardAction, _cancelAction;
    bool _isInit = false; // the three above are known
    bool _hasShowAD = false; // a film was asked for
    float _checkTime = 0; // seconds since the last look whether one is ready
    engine::Routine waits;
};

} // namespace vistoro
