#pragma once

#include "core/ViewBase.h"

namespace vistoro {

/// How a map earns its coin level. Its page reveals itself step by step.
class CoinRuleView : public ViewBase {
public:
    static void Describe(engine::Type<CoinRuleView>& type);

    std::string ClassName() const override { return "BonusHelpView"; }
    std::string ViewName() const override { return "bonus_help"; }
    EViewLayer ViewLayer() const override { return EViewLayer::TipLayer; }
    EViewShow ViewShow() const override { return EViewShow::Fade; }
    EViewClose ViewClose() const override { return EViewClose::Fade; }
};

} // namespace vistoro
