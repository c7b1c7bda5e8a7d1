#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Image;
}

namespace vistoro {

/// Shows for a moment that there was nothing to find where the player tapped. One copy
/// for each miss; it destroys itself.
class LevelErrorItem : public engine::Component {
public:
    static void Describe(engine::Type<LevelErrorItem>& type);

    void Show(engine::Vector2 pos); ///< from its parent's centre, behind everything else there

private:
    engine::Ref<engine::Object> _icon;
    engine::Ref<engine::Image> _iconImage;
    float time = 0.2f; ///< seconds, in and out again each
    engine::Color color { 1, 1, 1, 0 }; ///< at first
    engine::Vector3 startScale { 0.4f, 0.4f, 0.4f };
};

} // namespace vistoro
