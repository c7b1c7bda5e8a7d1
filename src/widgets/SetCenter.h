#pragma once

#include "engine/scene/Component.h"

#include <vector>

namespace engine {
class RectTransform;
}

namespace vistoro {

/// Centres a row whose elements change their widths, such as an icon and a number.
class SetCenter : public engine::Component {
public:
    static void Describe(engine::Type<SetCenter>& type);

    void ShowUI(); ///< in two frames, when the texts set in this one have their sizes
    void Show(); ///< now

private:
    float space = 0;
    std::vector<engine::Ref<engine::RectTransform>> rectTransforms; // from left to right
};

} // namespace vistoro
