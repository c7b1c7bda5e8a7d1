#pragma once

#include "core/ViewBase.h"
#include "sdk/facade/PurchaseFacade.h"
#include "sdk/outside/LocalStoreFront.h"

namespace engine {
class Label;
}

namespace vistoro {

/// The dialog of the test store: the player chooses how a purchase ends. Each button is named after the
/// outcome that it stands for.
class TestStoreView : public ViewBase {
public:
    static void Describe(engine::Type<TestStoreView>& type);
    static void Install(); ///< as the dialog of the store on this machine

    std::string ClassName() const override { return "TestStoreView"; }
    std::string ViewName() const override { return "test_store"; }
    EViewLayer ViewLayer() const override { return EViewLayer::TipLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::None; }

    void OnInitView() override;
    void OnShow(const ViewDatas& datas) override; ///< product id, price, answer
    void Back() override { End(Talvo::PurchaseFacade::BuyFail_UserCancelled); }

private:
    void End(const std::string& outcome);

    engine::Ref<engine::Label> product, price;
    Talvo::LocalStoreFront::Answer answer;
};

} // namespace vistoro
