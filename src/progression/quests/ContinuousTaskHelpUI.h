#pragma once

#include "core/ViewBase.h"

#include <string>
#include <vector>

namespace engine {
class Label;
class RectTransform;
class Transform;
} // namespace engine

namespace vistoro {

/// How the perfect quest works. Its page reveals itself step by step.
class ContinuousTaskHelpUI : public ViewBase {
public:
    static void Describe(engine::Type<ContinuousTaskHelpUI>& type);

    static std::string RuleKey(); ///< what loses a streak, as the settings have it now; empty: nothing does

    std::string ClassName() const override { return {}; }
    std::string ViewName() const override { return {}; }
    EViewLayer ViewLayer() const override { return EViewLayer::TipLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::Fade; }

    void OnShow(const ViewDatas& datas) override;

private:
    engine::Ref<engine::Label> rule;
    engine::Ref<engine::RectTransform> window;
    std::vector<engine::Ref<engine::Object>> ruleParts; ///< its row first
    engine::Ref<engine::Transform> lastPart; ///< takes that place when there is no such rule
};

} // namespace vistoro
