#pragma once

#include "core/ViewBase.h"

namespace vistoro {

class VitalityCountItem;

/// Suns rise and fly into the counter of the level: the vitality that an ad has brought. Shown with
/// the amount, which the player has already.
class VitalityGetTipView : public ViewBase {
public:
    static void Describe(engine::Type<VitalityGetTipView>& type);

    std::string ClassName() const override { return {}; }
    std::string ViewName() const override { return {}; }
    EViewLayer ViewLayer() const override { return EViewLayer::TipLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::Fade; }

    void OnShow(const ViewDatas& datas) override;
    void Back() override { }

private:
    engine::Task<> Present(engine::Ref<VitalityCountItem> counter, int amount);
    float MoveSun(const engine::Ref<engine::Object>& sun, const engine::Ref<VitalityCountItem>& counter) const;

    std::vector<engine::Ref<engine::Object>> suns;
    engine::Ref<engine::Object> sunEnd; ///< how high they rise
};

} // namespace vistoro
