#pragma once

#include "core/ViewBase.h"

namespace engine {
class Label;
} // namespace engine

namespace vistoro {

/// How Where-is levels are played, step by step.
class WhereIsTipView : public ViewBase {
public:
    static void Describe(engine::Type<WhereIsTipView>& type);

    std::string ClassName() const override { return "TobbleTutorialView"; }
    std::string ViewName() const override { return "Tobble_tutorial"; }
    EViewLayer ViewLayer() const override { return EViewLayer::TipLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::None; }

    void OnShow(const ViewDatas& datas) override;

private:
    engine::Ref<engine::Label> text2, excitationText; // with the numbers of the season
    std::vector<engine::Ref<engine::Object>> firstCard; // the step about it, and the arrow after it
};

} // namespace vistoro
