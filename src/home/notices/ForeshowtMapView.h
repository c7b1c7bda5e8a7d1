#pragma once

#include "core/ViewBase.h"

#include <memory>

namespace engine {
class Button;
class Label;
class LocalizedLabel;
class RawImage;
} // namespace engine

namespace vistoro {

class MainLevel;

/// A look ahead at a map that opens in some days. The player may ask to be told when it does.
class ForeshowtMapView : public ViewBase {
public:
    static void Describe(engine::Type<ForeshowtMapView>& type);

    std::string ClassName() const override { return "NewMapPreviewView"; }
    std::string ViewName() const override { return "new_map_preview"; }
    EViewLayer ViewLayer() const override { return EViewLayer::PopLayer; }
    EViewShow ViewShow() const override { return EViewShow::MoveFade; }
    EViewClose ViewClose() const override { return EViewClose::MoveFade; }

    void SetData(const std::shared_ptr<MainLevel>& level);
    void OnNotify();

    void OnShow(const ViewDatas& datas) override;
    void OnUpdate() override;
    void OnClose() override;

private:
    void RefreshTime();
    void RefreshButton();

    engine::Ref<engine::Label> titleText, timeText;
    engine::Ref<engine::RawImage> mainImage;
    engine::Ref<engine::Button> notificationButton;
    engine::Ref<engine::LocalizedLabel> notificationButtonText;

    std::shared_ptr<MainLevel> mainLevel;
};

} // namespace vistoro
