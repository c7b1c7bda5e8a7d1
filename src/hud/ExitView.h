#pragma once

#include "core/ViewBase.h"

namespace vistoro {

/// Base of the dialogs that ask before a level is left which won't be there to go on with. The
/// picture rests meanwhile; the back key stays.
class ExitView : public ViewBase {
public:
    static void Describe(engine::Type<ExitView>& type);

    std::string ClassName() const override { return "ExitView"; }
    std::string ViewName() const override { return "exit"; }
    EViewLayer ViewLayer() const override { return EViewLayer::TipLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::None; }

    virtual void OnYes(); ///< the player leaves

    void OnShow(const ViewDatas& datas) override;
    void OnClose() override;
};

} // namespace vistoro
