#pragma once

#include "core/ViewBase.h"
#include "level/LevelPopups.h"

namespace engine {
class Label;
}

namespace vistoro {

/// The last thing of a picture is found: the camera draws back until the player sees the whole
/// of it, still alive. Then the reward opens over it, and behind that the level is unloaded.
/// This is the only place that unloads a passed level.
class NewPictureView : public ViewBase {
public:
    static void Describe(engine::Type<NewPictureView>& type);

    std::string ClassName() const override { return "NewPictureView"; }
    std::string ViewName() const override { return "new_picture"; }
    EViewLayer ViewLayer() const override { return EViewLayer::PopLayer; }
    EViewShow ViewShow() const override { return EViewShow::Fade; }
    EViewClose ViewClose() const override { return EViewClose::Fade; }

    void OnShow(const ViewDatas& datas) override; ///< with `NewPictureViewData`
    void Back() override { } ///< the way on comes by itself

private:
    static void ShowWholePicture();
    engine::Task<> LeadOn();
    void OpenReward();
    void LeaveLevel();

    engine::Ref<engine::Label> nameText; ///< of the map
    NewPictureViewData data;
    bool firstTimePass = false;
};

} // namespace vistoro
