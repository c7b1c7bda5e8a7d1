#pragma once

#include "core/ViewBase.h"

namespace engine {
class Image;
class Label;
} // namespace engine

namespace vistoro {

class MatchTouch;
struct OnMatchPageChangeEvent;

/// Explains the Match levels on two pages, once: over the first one that the player opens.
class MatchTutorialView : public ViewBase {
public:
    static void Describe(engine::Type<MatchTutorialView>& type);

    std::string ClassName() const override { return "MatchTutorialView"; }
    std::string ViewName() const override { return "match_tutorial"; }
    EViewLayer ViewLayer() const override { return EViewLayer::TipLayer; }
    EViewShow ViewShow() const override { return EViewShow::Scale; }
    EViewClose ViewClose() const override { return EViewClose::None; }

    void OnInitView() override;
    void OnShow(const ViewDatas& datas) override;
    void Back() override { OnButtonClick(); }

private:
    void OnButtonClick(); ///< the next page, or the end
    void OnPageChange(const OnMatchPageChangeEvent& event);
    void ShowPageMarks();

    engine::Ref<MatchTouch> matchTouch;
    engine::Ref<engine::Label> descText1, descText2, buttonText;
    engine::Ref<engine::Image> point1, point2;
    engine::Color colorBlue, color2; // of the dot of this page, and of the other one
    int page = 0;
    bool hasReadOn = false; // to this page, by the button
};

} // namespace vistoro
