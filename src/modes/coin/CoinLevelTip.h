#pragma once

#include "core/ViewBase.h"

namespace engine {
class Label;
}

namespace vistoro {

/// What a coin level is about. However it closes, the countdown follows.
class CoinLevelTip : public ViewBase {
public:
    static void Describe(engine::Type<CoinLevelTip>& type);

    std::string ClassName() const override { return "BonusTutorialView"; }
    std::string ViewName() const override { return "bonus_tutorial"; }
    EViewLayer ViewLayer() const override { return EViewLayer::PopLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::Fade; }

    void Begin();
    void Back() override { Begin(); }

    void OnShow(const ViewDatas& datas) override;

private:
    engine::Ref<engine::Label> text;
};

} // namespace vistoro
