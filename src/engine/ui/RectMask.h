#pragma once

#include "engine/scene/Component.h"
#include "engine/types/Vector.h"

namespace engine {

/// Shows only what lies inside the object's rectangle, of everything below it. What
/// is cut away takes no touches. Graphics that are not masked, and canvases with a
/// sorting order of their own, are never cut.
/// A side can be soft: towards it things fade out.
class RectMask : public Component {
public:
    static void Describe(Type<RectMask>& type);

    /// How wide things fade out at each side: left, bottom, right, top.
    const Vector4& SoftEdges() const { return softEdges; }
    void SetSoftEdges(const Vector4& widths);

    void OnEnable() override;
    void OnDisable() override;

private:
    Vector4 softEdges;
};

} // namespace engine
