#pragma once

#include "engine/scene/Component.h"

namespace engine {
class RectTransform;
}

namespace vistoro {

/// Makes its own rectangle as high as a text and a margin, with the text at a fixed
/// distance from the top.
class ChangeImageWidth : public engine::Component {
public:
    static void Describe(engine::Type<ChangeImageWidth>& type);

    /// In the next frame; nothing on an inactive object.
    void Change();

private:
    void Fit();

    engine::Ref<engine::RectTransform> textRect;
    float imageOffsetHeight = 0; // canvas units, the margin
    float offsetTop = 0; // the text's anchored height
};

} // namespace vistoro
