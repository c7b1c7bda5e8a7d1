#pragma once

#include "core/PopupWindowsBaseView.h"

namespace engine {
class Label;
}

namespace vistoro {

/// Gives subscribers their coins, once a day: on the home screen, and right after they have subscribed.
class SubscriptionCoinPopupView : public PopupWindowsBaseView {
public:
    static void Describe(engine::Type<SubscriptionCoinPopupView>& type);
    static bool IsReady();

    std::string ClassName() const override { return "SubscriptionCoinPopupView"; }
    std::string ViewName() const override { return "subscription_coin_popup"; }
    EViewLayer ViewLayer() const override { return EViewLayer::PopLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::None; }

    void OnClaimBtnClick();
    void Back() override { OnClaimBtnClick(); }

    void OnShow(const ViewDatas& datas) override;

private:
    engine::Ref<engine::Label> coinText;
    int coins = 0; // as the player reads them
};

/// The gift that comes with the first month, once ever. Who has left before taking it finds it at home.
class SubscriptionMonthReward : public PopupWindowsBaseView {
public:
    static void Describe(engine::Type<SubscriptionMonthReward>& type);
    static bool IsReady();

    std::string ClassName() const override { return "SubscriptionMonthReward"; }
    std::string ViewName() const override { return "subscription_month_reward"; }
    EViewLayer ViewLayer() const override { return EViewLayer::PopLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::None; }

    void OnClaimBtnClick();
    void Back() override { OnClaimBtnClick(); }

    void OnShow(const ViewDatas& datas) override;

private:
    engine::Ref<engine::Label> hintCountText, hourglassCountText, descriptionText;
};

} // namespace vistoro
