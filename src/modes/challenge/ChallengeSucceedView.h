#pragma once

#include "core/ViewBase.h"

namespace engine {
class Image;
class Label;
} // namespace engine

namespace vistoro {

class ChallengeLevelResourceData;

/// A challenge is passed: on to the next one, or back to where the player came from.
class ChallengeSucceedView : public ViewBase {
public:
    static void Describe(engine::Type<ChallengeSucceedView>& type);

    std::string ClassName() const override { return "NewPictureView"; }
    std::string ViewName() const override { return "new_picture"; }
    EViewLayer ViewLayer() const override { return EViewLayer::TipLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::None; }

    void OnContinue(); ///< the next level, if there is one
    void OnLeave();
    void Back() override { OnLeave(); }

    void OnShow(const ViewDatas& datas) override;
    void OnClose() override;

private:
    void OpenNext();
    void Leave();

    engine::Ref<engine::Image> mainImage;
    engine::Ref<engine::Label> descriptionText;
    engine::Ref<engine::Object> continueButton, closeButton;

    engine::Ref<ChallengeLevelResourceData> challengeLevelResourceData;
};

} // namespace vistoro
