#pragma once

#include "core/ViewBase.h"

namespace vistoro {

/// Asks before a challenge is left: its energy is spent.
class ChallengeGameExitView : public ViewBase {
public:
    static void Describe(engine::Type<ChallengeGameExitView>& type);

    std::string ClassName() const override { return "ExitView"; }
    std::string ViewName() const override { return "exit"; }
    EViewLayer ViewLayer() const override { return EViewLayer::TipLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::None; }

    void OnYes();
    void Back() override { CloseSelf(); }

    void OnShow(const ViewDatas& datas) override;
    void OnClose() override;
};

} // namespace vistoro
