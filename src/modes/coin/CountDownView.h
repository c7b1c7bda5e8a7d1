#pragma once

#include "core/ViewBase.h"

namespace engine {
class Image;
class Sprite;
} // namespace engine

namespace vistoro {

/// Three, two, one: then the clock of the coin level runs.
class CountDownView : public ViewBase {
public:
    static void Describe(engine::Type<CountDownView>& type);

    std::string ClassName() const override { return "BonusCountdownView"; }
    std::string ViewName() const override { return "bonus_countdown"; }
    EViewLayer ViewLayer() const override { return EViewLayer::PopLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::Fade; }

    void Back() override { }

    void OnShow(const ViewDatas& datas) override;
    void OnClose() override;

private:
    engine::Task<> Count();

    engine::Ref<engine::Object> scaleTarget; // all of it comes in with the first number
    engine::Ref<engine::Image> image;
    std::vector<engine::Ref<engine::Sprite>> sprites; // one a second
};

} // namespace vistoro
