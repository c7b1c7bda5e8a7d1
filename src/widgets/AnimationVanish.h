#pragma once

#include "widgets/AreaCover.h"

namespace engine {
class SpriteRenderer;
}

namespace vistoro {

/// Clouds over a closed quarter. They part and are gone when it opens.
class AnimationVanish : public AreaCover {
public:
    static void Describe(engine::Type<AnimationVanish>& type);
    AnimationVanish() { otherFailTime = 0.8f; }

    void Fail(); ///< the quarter opens

    void OnStart() override;

private:
    engine::Task<> Vanish();
    void Part();

    float bgFailTime = 0.7f; // seconds that the clouds take
    std::vector<engine::Ref<engine::SpriteRenderer>> _spriteRenderer; // all on and below this object
};

} // namespace vistoro
