#pragma once

#include "core/ViewBase.h"

namespace vistoro {

/// Explains the vitality step by step.
class VitalityInfoTipView : public ViewBase {
public:
    static void Describe(engine::Type<VitalityInfoTipView>& type);

    std::string ClassName() const override { return "StaminaInfoTutorialView"; }
    std::string ViewName() const override { return "stamina_info_tutorial"; }
    EViewLayer ViewLayer() const override { return EViewLayer::TipLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::None; }

    void OnShow(const ViewDatas& datas) override;

private:
    engine::Ref<engine::RectTransform> kindGain; ///< the line about what finds bring back
};

/// Explains that films in a row bring more and more of it.
class VitalityGradeTipView : public ViewBase {
public:
    static void Describe(engine::Type<VitalityGradeTipView>& type);

    std::string ClassName() const override { return "StaminaLevelTutorialView"; }
    std::string ViewName() const override { return "stamina_level_tutorial"; }
    EViewLayer ViewLayer() const override { return EViewLayer::TipLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::None; }
};

/// A short word about the break that comes when the vitality is gone.
class VitalityTipView : public ViewBase {
public:
    static void Describe(engine::Type<VitalityTipView>& type);

    std::string ClassName() const override { return "StaminaInsView"; }
    std::string ViewName() const override { return "stamina_ins"; }
    EViewLayer ViewLayer() const override { return EViewLayer::TipLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::None; }
};

} // namespace vistoro
