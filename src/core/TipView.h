#pragma once

#include "core/ViewBase.h"

namespace engine {
class Label;
class RectTransform;
} // namespace engine

namespace vistoro {

class BgTextLayout;

/// A short message that goes away by itself. While one is up, others are not shown.
class TipView : public ViewBase {
public:
    static void Describe(engine::Type<TipView>& type);

    std::string ClassName() const override { return {}; }
    std::string ViewName() const override { return {}; }
    EViewLayer ViewLayer() const override { return EViewLayer::TipLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::None; }
    bool DontDestroy() const override { return true; }

    void OnShow(const ViewDatas& datas) override; ///< the text, translated already
    void Back() override { }
    void OnUpdate() override;

private:
    void Slide();

    engine::Ref<engine::Label> txtContent;
    engine::Ref<BgTextLayout> bgTextLayout;
    engine::Ref<engine::RectTransform> title; // of the dialog in front
    float counterTime = 1.5f; // seconds
    float counter = 0;
};

/// Shows tips with one call.
class TipUtil {
public:
    static void ShowTip(const std::string& content);
};

} // namespace vistoro
