#pragma once

#include "core/ViewBase.h"

namespace engine {
class Label;
}

namespace vistoro {
class HalfPageAnimation;
class HorizontalBgTextLayout;
class MulSliderWidget;
class PropsItemWidget;
class SpineSequence;
} // namespace vistoro

namespace showcase {

/// Widgets that count, fit and move, each with a button to set it going.
class WidgetsPage : public engine::Component {
public:
    static void Describe(engine::Type<WidgetsPage>& type);

    // The page's buttons call these.
    void Sweep(); ///< the multiplier runs, or stops
    void Collect(); ///< the rewards fly to the owl
    void Lengthen(); ///< the row gets other texts
    void Greet();
    void OpenSheet();

    void OnStart() override;

private:
    void ShowProduct(int multiplier);
    void ShowReward(std::size_t index);

    engine::Ref<vistoro::MulSliderWidget> multiplier;
    engine::Ref<engine::Label> product;
    std::vector<engine::Ref<vistoro::PropsItemWidget>> rewards;
    engine::Ref<vistoro::HorizontalBgTextLayout> row;
    std::vector<std::string> rowTexts; ///< shown in turn
    engine::Ref<vistoro::SpineSequence> owl;
    std::size_t shownText = 0;
    bool isSweeping = false;
};

/// A view that is a sheet.
class SheetView : public vistoro::ViewBase {
public:
    static void Describe(engine::Type<SheetView>& type);

    std::string ClassName() const override { return "sheet"; }
    std::string ViewName() const override { return "sheet"; }
    vistoro::EViewLayer ViewLayer() const override { return vistoro::EViewLayer::PopLayer; }
    vistoro::EViewShow ViewShow() const override { return vistoro::EViewShow::None; }
    vistoro::EViewClose ViewClose() const override { return vistoro::EViewClose::None; }
    void OnInitView() override;
    void OnShow(const vistoro::ViewDatas& datas) override;
    void Back() override;

private:
    engine::Ref<vistoro::HalfPageAnimation> sheet;
};

} // namespace showcase
