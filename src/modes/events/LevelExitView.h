#pragma once

#include "hud/ExitView.h"

namespace vistoro {

/// Asks before a day of events is left: it begins again with its first level.
class LevelExitView : public ExitView {
public:
    static void Describe(engine::Type<LevelExitView>& type);

    void OnYes() override;
};

} // namespace vistoro
