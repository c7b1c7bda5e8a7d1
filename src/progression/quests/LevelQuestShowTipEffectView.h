#pragma once

#include "core/ViewBase.h"

namespace vistoro {

/// The veil behind the first target of a time quest. A tap anywhere closes it, but not before
/// the player has had the time to read; the very first one on a device stays longer.
class LevelQuestShowTipEffectView : public ViewBase {
public:
    static void Describe(engine::Type<LevelQuestShowTipEffectView>& type);

    std::string ClassName() const override { return {}; }
    std::string ViewName() const override { return {}; }
    EViewLayer ViewLayer() const override { return EViewLayer::PopLayer; }
    EViewShow ViewShow() const override { return EViewShow::Fade; }
    EViewClose ViewClose() const override { return EViewClose::None; }

    void OnShow(const ViewDatas& datas) override;
    void Back() override { OnCloseButton(); }

private:
    void OnCloseButton();

    engine::Ref<engine::Object> prompt; // shown from then on
    bool isCanClose = false;
};

} // namespace vistoro
