#pragma once

#include "widgets/AreaCover.h"

namespace engine {
class SpriteRenderer;
}

namespace vistoro {

/// Water over a closed quarter of the sea's picture. It draws back when the quarter opens;
/// the foam stays a moment longer.
class WaveAnimation : public AreaCover {
public:
    static void Describe(engine::Type<WaveAnimation>& type);
    WaveAnimation() { startFailTime = 0.2f, otherFailTime = 1; }

    void Unlock(); ///< the quarter opens
    static engine::Task<> Unlock2(); ///< only the pause before it

private:
    engine::Task<> DrawBack();

    engine::Ref<engine::SpriteRenderer> spriteRenderer;
};

} // namespace vistoro
