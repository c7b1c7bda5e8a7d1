#pragma once

#include "core/ViewBase.h"

namespace engine {
class Label;
class RectTransform;
} // namespace engine

namespace vistoro {

/// The owl explains the perfect quest, whose widget lies above the veil meanwhile. Shown with the
/// widget's rectangle, the text keys of the pages, and whether the time quest's widget is meant, too.
class ContinuousTaskGuide : public ViewBase {
public:
    static void Describe(engine::Type<ContinuousTaskGuide>& type);

    std::string ClassName() const override { return {}; }
    std::string ViewName() const override { return {}; }
    EViewLayer ViewLayer() const override { return EViewLayer::TipLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::Fade; }

    void OnShow(const ViewDatas& datas) override;
    void OnLateUpdate() override { PointAtWidget(); }

private:
    void PointAtWidget(); ///< it moves when the window changes its shape
    engine::Task<> ShowPage();
    void OnTap(); ///< the next page, or the end; nothing until the page can have been read

    engine::Ref<engine::RectTransform> widget;
    engine::Ref<engine::Object> arrow; // below the widget
    engine::Ref<engine::Label> text;
    engine::Ref<engine::Object> continueText;

    std::vector<std::string> pages;
    std::size_t page = 0;
    bool isRead = false;
};

} // namespace vistoro
