#pragma once

#include "core/ViewBase.h"
#include "engine/ui/PointerEvents.h"

namespace vistoro {

/// An invisible sheet over the whole screen that waits for the next touch, wherever it
/// goes: it ends a hint or closes a bubble.
class FullScreenButtonUIView : public ViewBase, public engine::PointerDownHandler {
public:
    static void Describe(engine::Type<FullScreenButtonUIView>& type);

    /// Calls the action at the next touch, after those added before.
    static void SetFullScreenClickEvent(engine::Action action);

    std::string ClassName() const override { return className; }
    std::string ViewName() const override { return viewName; }
    EViewLayer ViewLayer() const override { return EViewLayer::TipLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::None; }

    void OnPointerDown(const engine::PointerEvent& event) override;

private:
    std::string className, viewName;
};

} // namespace vistoro
