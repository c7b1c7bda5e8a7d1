#pragma once

#include "core/ViewBase.h"

namespace engine {
class Image;
class Label;
} // namespace engine

namespace vistoro {

class HourglassesProp;

/// The time of a challenge is up: an hourglass gives more, or the player gives up.
class ChallengeFailView : public ViewBase {
public:
    static void Describe(engine::Type<ChallengeFailView>& type);

    std::string ClassName() const override { return "ChallengesFailView"; }
    std::string ViewName() const override { return "challenges_fail"; }
    EViewLayer ViewLayer() const override { return EViewLayer::PopLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::None; }

    void OnHourglass();
    void OnMissOut(); ///< the player gives up
    void Back() override { }

    void OnInitView() override;
    void OnShow(const ViewDatas& datas) override;

private:
    void GiveUp();

    engine::Ref<engine::Image> mainImage;
    engine::Ref<engine::Label> title, addTimeText;
    engine::Ref<HourglassesProp> hourglasses;
};

} // namespace vistoro
