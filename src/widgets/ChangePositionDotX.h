#pragma once

#include "engine/scene/Component.h"

#include <vector>

namespace engine {
class RectTransform;
}

namespace vistoro {

/// Centres a row with a gap of its own after each element.
class ChangePositionDotX : public engine::Component {
public:
    static void Describe(engine::Type<ChangePositionDotX>& type);

    /// In the next frame; nothing on an inactive object.
    void ChangePosition();

private:
    void Change();

    std::vector<engine::Ref<engine::RectTransform>> rectTransforms; // from left to right
    std::vector<float> spaces; // see `CenterRow`
};

} // namespace vistoro
