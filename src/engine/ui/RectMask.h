#pragma once

#include "engine/scene/Component.h"

namespace engine {

/// Shows only what lies inside the object's rectangle, of everything below it. What
/// is cut away takes no touches. Graphics that are not masked, and canvases with a
/// sorting order of their own, are never cut.
class RectMask : public Component {
public:
    static void Describe(Type<RectMask>& type);
    void OnEnable() override;
    void OnDisable() override;
};

} // namespace engine
