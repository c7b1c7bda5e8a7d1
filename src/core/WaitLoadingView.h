#pragma once

#include "core/ViewBase.h"

namespace vistoro {

/// Blocks the screen with a spinner until whoever showed it closes it.
class WaitLoadingView : public ViewBase {
public:
    static void Describe(engine::Type<WaitLoadingView>& type);

    std::string ClassName() const override { return className; }
    std::string ViewName() const override { return viewName; }
    EViewLayer ViewLayer() const override { return EViewLayer::TipLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::None; }

    void OnShow(const ViewDatas&) override { loading->SetActive(true); }
    void OnClose() override { loading->SetActive(false); }
    void Back() override { }

private:
    engine::Ref<engine::Object> loading;
    std::string className, viewName;
};

} // namespace vistoro
