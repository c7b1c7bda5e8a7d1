#pragma once

#include "core/ViewBase.h"

namespace engine {
class Image;
class Label;
} // namespace engine

namespace vistoro {

/// The rules of a challenge, before its clock runs.
class ChallengeDescriptionView : public ViewBase {
public:
    static void Describe(engine::Type<ChallengeDescriptionView>& type);

    std::string ClassName() const override { return "ChallengesTutorialView"; }
    std::string ViewName() const override { return "challenges_tutorial"; }
    EViewLayer ViewLayer() const override { return EViewLayer::TipLayer; }
    EViewShow ViewShow() const override { return EViewShow::Fade; }
    EViewClose ViewClose() const override { return EViewClose::Fade; }

    void OnShow(const ViewDatas& datas) override;
    void OnClose() override;

private:
    engine::Ref<engine::Image> bg;
    engine::Ref<engine::Label> mainText, description, typeText;
};

} // namespace vistoro
