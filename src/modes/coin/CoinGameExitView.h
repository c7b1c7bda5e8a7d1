#pragma once

#include "hud/ExitView.h"

namespace engine {
class Label;
}

namespace vistoro {

/// Asks before a coin level is left, and says what leaving pays.
class CoinGameExitView : public ExitView {
public:
    static void Describe(engine::Type<CoinGameExitView>& type);

    std::string ClassName() const override { return "BonusConfirmationView"; }
    std::string ViewName() const override { return "bonus_confirmation"; }

    void OnYes() override;

    void OnShow(const ViewDatas& datas) override;

private:
    engine::Ref<engine::Label> desc, coinNum;
};

} // namespace vistoro
