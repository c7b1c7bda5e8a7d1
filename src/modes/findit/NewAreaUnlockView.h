#pragma once

#include "core/ViewBase.h"
#include "level/LevelPopups.h"

namespace engine {
class Image;
class Label;
} // namespace engine

namespace vistoro {

struct LevelPopViewCloseEvent;

/// Another quarter of the picture has opened. Its cover parts when the player has answered:
/// then they are taken there, or go on where they were.
class NewAreaUnlockView : public ViewBase {
public:
    static void Describe(engine::Type<NewAreaUnlockView>& type);

    std::string ClassName() const override { return "NewAreaUnlockView"; }
    std::string ViewName() const override { return "new_area_unlock"; }
    EViewLayer ViewLayer() const override { return EViewLayer::PopLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::Fade; }

    void OnNextArea();
    void OnCloseButton();

    void OnShow(const ViewDatas& datas) override; ///< with `NewAreaUnlockData`
    void Back() override { OnCloseButton(); }

private:
    void ReportShow() const;
    void OnLevelClosed(const LevelPopViewCloseEvent&) { CloseSelf(); }

    engine::Ref<engine::Image> image; ///< the quarter
    engine::Ref<engine::Label> areaTitleText;
    std::vector<engine::Ref<engine::Object>> areaImageArray; ///< marks on the small map, from area 1 on
    NewAreaUnlockData data;
};

} // namespace vistoro
