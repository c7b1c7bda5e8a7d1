#pragma once

#include "core/ViewBase.h"

namespace engine {
class Label;
}

namespace vistoro {

/// How the perfect quest works. Its page reveals itself step by step.
class ContinuousTaskHelpUI : public ViewBase {
public:
    static void Describe(engine::Type<ContinuousTaskHelpUI>& type);

    static const char* RuleKey(); ///< what loses a streak, as the settings have it now

    std::string ClassName() const override { return {}; }
    std::string ViewName() const override { return {}; }
    EViewLayer ViewLayer() const override { return EViewLayer::TipLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::Fade; }

    void OnShow(const ViewDatas& datas) override;

private:
    engine::Ref<engine::Label> rule;
};

} // namespace vistoro
