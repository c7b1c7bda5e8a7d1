#pragma once

#include "core/ViewBase.h"

namespace engine {
class Label;
}

namespace vistoro {

class CoinBar;

/// The end of every coin level: shows what was won, and leads home. It is paid already.
class CoinCompletedView : public ViewBase {
public:
    static void Describe(engine::Type<CoinCompletedView>& type);

    std::string ClassName() const override { return "BonusRewardView"; }
    std::string ViewName() const override { return "bonus_reward"; }
    EViewLayer ViewLayer() const override { return EViewLayer::TipLayer; }
    EViewShow ViewShow() const override { return EViewShow::Fade; }
    EViewClose ViewClose() const override { return EViewClose::Fade; }

    void OnCollect();
    void Back() override { }

    void OnShow(const ViewDatas& datas) override;

private:
    void FlyCoins();
    void GoHome();

    engine::Ref<engine::Object> coinTransform, button, light;
    engine::Ref<engine::Label> title, coinNum;
    engine::Ref<CoinBar> coinBar;
    int won = 0; // coins
};

} // namespace vistoro
