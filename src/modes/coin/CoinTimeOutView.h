#pragma once

#include "core/ViewBase.h"

namespace engine {
class Label;
class LocalizedLabel;
} // namespace engine

namespace vistoro {

class HourglassesProp;

/// The time of a coin level is up: an hourglass gives more, or the coins found are taken.
class CoinTimeOutView : public ViewBase {
public:
    static void Describe(engine::Type<CoinTimeOutView>& type);

    std::string ClassName() const override { return "BonusTimeView"; }
    std::string ViewName() const override { return "bonus_time"; }
    EViewLayer ViewLayer() const override { return EViewLayer::PopLayer; }
    EViewShow ViewShow() const override { return EViewShow::Fade; }
    EViewClose ViewClose() const override { return EViewClose::None; }

    void OnHourglass();
    void OnMissOut(); ///< takes the coins
    void Back() override { }

    void OnInitView() override;
    void OnShow(const ViewDatas& datas) override;

private:
    engine::Ref<engine::Label> title, coinNum, addTimeText;
    engine::Ref<engine::LocalizedLabel> ending; ///< of the button that ends the level
    engine::Ref<HourglassesProp> hourglasses;
};

} // namespace vistoro
