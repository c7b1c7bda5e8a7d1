#pragma once

#include "core/ViewBase.h"

namespace engine {
class Label;
class LocalizedLabel;
} // namespace engine

namespace vistoro {

struct EventSubscriptionRead;

/// Offers the end of all ads in a level, after a few of them. It comes once until the count of ads begins anew.
class NoadsPopupView : public ViewBase {
public:
    static void Describe(engine::Type<NoadsPopupView>& type);

    std::string ClassName() const override { return "NoadsPopupView"; }
    std::string ViewName() const override { return "noads_popup"; }
    EViewLayer ViewLayer() const override { return EViewLayer::PopLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::None; }

    void OnCloseBtnClick();
    void OnBuyRemoveADBtnClick();
    void Back() override { OnCloseBtnClick(); }

    void OnShow(const ViewDatas& datas) override;
    void OnUpdate() override; ///< closes when the ads end by another way

private:
    void OnStoreReady(const EventSubscriptionRead&) { ShowPrice(); }
    void ShowPrice();

    engine::Ref<engine::LocalizedLabel> description;
    engine::Ref<engine::Label> price;
};

} // namespace vistoro
