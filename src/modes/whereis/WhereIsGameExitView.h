#pragma once

#include "hud/ExitView.h"

namespace vistoro {

/// Asks before a Where-is level is left: the next one begins with its first quarter.
class WhereIsGameExitView : public ExitView {
public:
    static void Describe(engine::Type<WhereIsGameExitView>& type);

    EViewLayer ViewLayer() const override { return EViewLayer::LevelLayer; }
};

} // namespace vistoro
