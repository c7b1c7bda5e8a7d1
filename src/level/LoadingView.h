#pragma once

#include "core/ViewBase.h"

namespace engine {
class SkeletonGraphic;
}

namespace vistoro {

class RotateSelf;

/// The curtain between the screens and the levels: clouds that close over the screen
/// while a level loads, and part when `CloseLoading` is called.
class LoadingView : public ViewBase {
public:
    static void Describe(engine::Type<LoadingView>& type);

    std::string ClassName() const override { return "LoadingView"; }
    std::string ViewName() const override { return "loading"; }
    EViewLayer ViewLayer() const override { return EViewLayer::TipLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::None; }
    bool DontDestroy() const override { return true; }

    /// Opens the curtain, then closes the view.
    void CloseLoading();
    engine::Event<> covered; ///< the curtain hides everything now; each listener is called once

    void OnInitView() override;
    void OnShow(const ViewDatas& datas) override;
    void Back() override { }

private:
    void SetSignShown(bool isShown);
    void ReachAcrossScreen();

    engine::Ref<engine::Object> text, image, bgImage;
    engine::Ref<RotateSelf> rotateSelf;
    engine::Ref<engine::SkeletonGraphic> skeletonGraphic;
};

} // namespace vistoro
