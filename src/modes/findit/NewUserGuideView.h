#pragma once

#include "core/ViewBase.h"

namespace GamePlay {
class TipShaderController;
}

namespace vistoro {

struct EventTouchScale;

/// The first minute of a new player: tap a thing, see where the list is, zoom. Whoever leaves
/// before the end begins anew in the next Find-it level; what was found stays found.
///
/// Until it has closed no tap on the picture counts, so that nothing is found by chance.
class NewUserGuideView : public ViewBase {
public:
    static void Describe(engine::Type<NewUserGuideView>& type);

    std::string ClassName() const override { return ""; }
    std::string ViewName() const override { return ""; }
    EViewLayer ViewLayer() const override { return EViewLayer::LevelLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::None; }

    void OnShow(const ViewDatas& datas) override;
    void OnClose() override;
    void Back() override { }

private:
    engine::Task<> Teach();
    engine::Task<> ShowItemFindGuide();
    engine::Task<> ShowCollectUIGuide();
    engine::Task<> ShowScaleGuide();
    engine::Task<> WaitForStep(); ///< until the player has done what is asked
    void EndStep() { isStepDone = true; }
    void OnTouchScale(const EventTouchScale& event);
    static void SetLevelScreenTakesTouches(bool takes);

    engine::Ref<GamePlay::TipShaderController> _tipItemFindGuide;
    engine::Ref<engine::Object> shield; // keeps touches from the level
    engine::Ref<engine::Object> _transCollectUIGuide, _transScaleGuide;
    engine::Ref<engine::Object> fingers, wheel; // the two ways to zoom
    bool isStepDone = false;
};

} // namespace vistoro
