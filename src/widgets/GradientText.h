#pragma once

#include "engine/ui/Graphic.h"

namespace vistoro {

/// Colours a text from top to bottom, in place of its own colour. For texts without an
/// outline, which would take the colours too.
class GradientText : public engine::MeshEffect {
public:
    static void Describe(engine::Type<GradientText>& type);

    void Change(engine::Mesh& mesh) override;

private:
    engine::Color topColor { 1, 1, 1, 1 }, bottomColor { 0, 0, 0, 1 };
};

} // namespace vistoro
