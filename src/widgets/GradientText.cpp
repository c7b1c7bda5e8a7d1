#include "widgets/GradientText.h"

#include "engine/types/Type.h"

#include <algorithm>

namespace vistoro {

void GradientText::Describe(engine::Type<GradientText>& type)
{
    type.Base<MeshEffect>();
    type.Field("topColor", &GradientText::topColor);
    type.Field("bottomColor", &GradientText::bottomColor);
}

void GradientText::Change(engine::Mesh& mesh)
{
    if (mesh.corners.empty()) {
        return;
    }
    const auto [lowest, highest] = std::ranges::minmax_element(mesh.corners, {}, &engine::Vertex::y);
    const float bottom = lowest->y, height = highest->y - bottom;
    for (engine::Vertex& corner : mesh.corners) {
        const float up = height > 0 ? (corner.y - bottom) / height : 1;
        const auto mix = [&](float engine::Color::*part) {
            return bottomColor.*part + up * (topColor.*part - bottomColor.*part);
        };
        using engine::Color;
        corner.SetColor({ mix(&Color::r), mix(&Color::g), mix(&Color::b), mix(&Color::a) });
    }
}

} // namespace vistoro
