#pragma once

#include "core/ViewBase.h"

namespace engine {
class Button;
}

namespace vistoro {

class BgTextLayout;

/// Offers the progress that the cloud still has. `RestoreProgressManager` knows when.
class RestoreProgressView : public ViewBase {
public:
    static void Describe(engine::Type<RestoreProgressView>& type);

    std::string ClassName() const override { return "RestoreProgressView"; }
    std::string ViewName() const override { return "restore_progress"; }
    EViewLayer ViewLayer() const override { return EViewLayer::TipLayer; }
    EViewShow ViewShow() const override { return EViewShow::Fade; }
    EViewClose ViewClose() const override { return EViewClose::None; }

    void OnInitView() override;
    void OnShow(const ViewDatas& datas) override;
    void OnClose() override;

private:
    void OnRestoreBtnClick();

    engine::Ref<engine::Button> btnRestore, btnClose;
    engine::Ref<BgTextLayout> bgTextLayout;
    bool isWanted = false; // it is offered again should it not come back
};

} // namespace vistoro
