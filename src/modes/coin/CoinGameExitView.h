#pragma once

#include "core/ViewBase.h"

namespace engine {
class Label;
}

namespace vistoro {

/// Asks before a coin level is left, and says what leaving pays.
class CoinGameExitView : public ViewBase {
public:
    static void Describe(engine::Type<CoinGameExitView>& type);

    std::string ClassName() const override { return "BonusConfirmationView"; }
    std::string ViewName() const override { return "bonus_confirmation"; }
    EViewLayer ViewLayer() const override { return EViewLayer::TipLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::None; }

    void OnYes();
    void Back() override { CloseSelf(); }

    void OnShow(const ViewDatas& datas) override;
    void OnClose() override;

private:
    engine::Ref<engine::Label> desc, coinNum;
    engine::Ref<engine::Object> coins; // hidden when there are none
};

} // namespace vistoro
