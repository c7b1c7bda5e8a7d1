#pragma once

#include "core/ViewBase.h"

namespace vistoro {

class RotateSelf;

/// Says for a second that an ad is about to come, so that it takes no tap by surprise.
class ADTipView : public ViewBase {
public:
    static void Describe(engine::Type<ADTipView>& type);

    /// The place in the game, as the ads' provider knows it: that of the level opened last.
    static std::string GetInterstitialADCategory();

    std::string ClassName() const override { return "ADTipView"; }
    std::string ViewName() const override { return "ad_tip"; }
    EViewLayer ViewLayer() const override { return EViewLayer::TipLayer; }
    EViewShow ViewShow() const override { return EViewShow::RTL; }
    EViewClose ViewClose() const override { return EViewClose::None; }
    bool DontDestroy() const override { return true; }

    void OnShow(const ViewDatas& datas) override; ///< an action for the end of the ad, if any
    void OnClose() override;
    void Back() override { }

private:
    engine::Task<> ShowAdSoon();

    engine::Ref<RotateSelf> rotateSelf;
    engine::Action dismissAction;
};

} // namespace vistoro
