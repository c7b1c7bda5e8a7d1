#pragma once

#include "core/ViewBase.h"

namespace engine {
class Image;
class Label;
} // namespace engine

namespace vistoro {

/// The hidden character says a few words before each quarter of the picture.
class WhereIsDescriptionView : public ViewBase {
public:
    static void Describe(engine::Type<WhereIsDescriptionView>& type);

    std::string ClassName() const override { return "TobbleGuideView"; }
    std::string ViewName() const override { return "Tobble_guide"; }
    EViewLayer ViewLayer() const override { return EViewLayer::PopLayer; }
    EViewShow ViewShow() const override { return EViewShow::Fade; }
    EViewClose ViewClose() const override { return EViewClose::Fade; }

    void OnShow(const ViewDatas& datas) override;

private:
    engine::Task<> Speak();

    engine::Ref<engine::Object> right, left; // where the character stands
    engine::Ref<engine::Image> rightImage, leftImage;
    engine::Ref<engine::Label> text, nameText;
    std::vector<std::string> alldText; // keys, one for each quarter
};

} // namespace vistoro
