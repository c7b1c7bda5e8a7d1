#pragma once

#include "core/ViewBase.h"

namespace GamePlay {
class TipShaderController;
}

namespace vistoro {

/// Darkens everything but one thing. A tap on the thing closes it.
///
///     ViewMgr::Instance()->ShowView<ItemGuideView>(
///         { .opened = [thing](const engine::Ref<ItemGuideView>& guide) { guide->Animation(thing, {}); } });
class ItemGuideView : public ViewBase {
public:
    static void Describe(engine::Type<ItemGuideView>& type);

    std::string ClassName() const override { return {}; }
    std::string ViewName() const override { return {}; }
    EViewLayer ViewLayer() const override { return EViewLayer::TipLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::None; }

    /// The light closes in on the target; `completed` runs when it is there.
    void Animation(const engine::Ref<engine::Object>& target, engine::Action completed);

private:
    engine::Ref<GamePlay::TipShaderController> spotlight;
};

} // namespace vistoro
