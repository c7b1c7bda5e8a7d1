#pragma once

#include "core/ViewBase.h"

#include <vector>

namespace engine {
class CanvasGroup;
class Label;
class RectTransform;
class Slider;
} // namespace engine

namespace vistoro {

class VitalityFilmButton;
struct LevelPopViewCloseEvent;

/// All about the vitality: how much there is, the films that bring more, and how to play without
/// ads. With a number it shows how an ad has filled it and ended the row of films that stood there.
class VitalityDataView : public ViewBase {
public:
    static void Describe(engine::Type<VitalityDataView>& type);

    std::string ClassName() const override { return "StaminaInfoView"; }
    std::string ViewName() const override { return "stamina_info"; }
    EViewLayer ViewLayer() const override { return EViewLayer::PopLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::None; }

    void OnInfo();
    void OnGradeInfo();
    void RemoveADButtonClick();
    void SubscriptionButtonClick();

    void OnInitView() override;
    void OnShow(const ViewDatas& datas) override;
    void OnClose() override;
    void Back() override;

private:
    void Refresh();
    void ShowOffer();
    void SetGrade(int grade);
    engine::Task<> ShowAnimation(int startGrade);
    std::size_t GroupOf(int grade) const;
    void OnLevelClosed(const LevelPopViewCloseEvent&) { CloseSelf(); }

    engine::Ref<engine::Slider> slider;
    engine::Ref<engine::Label> sliderText;
    std::vector<engine::Ref<engine::Label>> texts1; ///< what each film in a row brings
    std::vector<engine::Ref<engine::CanvasGroup>> canvasGroups; ///< the light on the next one
    engine::Ref<engine::RectTransform> p3; ///< how to play without ads
    engine::Ref<engine::Label> removeADText; ///< with its price
    engine::Ref<VitalityFilmButton> film;

    bool isShowAnimation = false;
};

} // namespace vistoro
