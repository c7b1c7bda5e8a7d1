#pragma once

#include "hud/ExitView.h"

namespace vistoro {

/// Asks before a challenge is left: its energy is spent.
class ChallengeGameExitView : public ExitView {
public:
    static void Describe(engine::Type<ChallengeGameExitView>& type);

    void OnYes() override;

private:
    void Leave();
};

} // namespace vistoro
