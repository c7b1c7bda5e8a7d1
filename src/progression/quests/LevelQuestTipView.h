#pragma once

#include "core/ViewBase.h"

namespace engine {
class CanvasGroup;
class Image;
class Label;
} // namespace engine

namespace vistoro {

class LevelQuestUI;

/// Shows large what the time quest wants found, and how long the player has. When it closes, the
/// picture flies to its place in the quest's widget. Nobody opens it yet.
class LevelQuestTipView : public ViewBase {
public:
    static void Describe(engine::Type<LevelQuestTipView>& type);

    std::string ClassName() const override { return "TimeQuestGuideView"; }
    std::string ViewName() const override { return "timequest_guideview"; }
    EViewLayer ViewLayer() const override { return EViewLayer::PopLayer; }
    EViewShow ViewShow() const override { return EViewShow::Fade; }
    EViewClose ViewClose() const override { return EViewClose::None; }

    void OnShow(const ViewDatas& datas) override;
    void OnClose() override;
    void Back() override { OnCloseButton(); }

private:
    void OnCloseButton();
    void FlyToWidget() const;

    engine::Ref<engine::Image> findItemImage;
    engine::Ref<engine::Label> contentText;
    engine::Ref<engine::CanvasGroup> surroundings; // all but the picture
    engine::Ref<engine::Object> pathCenter; // bends the flight
    engine::Ref<LevelQuestUI> levelQuestUI; // none: the level has no time quest
    bool isLeaving = false;
};

} // namespace vistoro
