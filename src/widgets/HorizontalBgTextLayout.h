#pragma once

#include "engine/scene/Component.h"

#include <vector>

namespace engine {
class Label;
class RectTransform;
} // namespace engine

namespace vistoro {

/// A row of texts and pictures on a background: the texts share the largest font size that
/// lets the row fit, and the row is centred. Labels in it need a `SizeFitter`.
class HorizontalBgTextLayout : public engine::Component {
public:
    static void Describe(engine::Type<HorizontalBgTextLayout>& type);

    /// In the next frame, when all texts of this one are in place; nothing on an inactive object.
    void ChangePosition();

    std::vector<engine::Ref<engine::RectTransform>> rectTransforms; ///< from left to right

    void OnCreate() override;
    void OnDestroy() override;

private:
    void Change();
    void SetFontSize();
    int FindFontSize(const std::vector<engine::Ref<engine::Label>>& texts) const;

    int TextMaxFontSize = 54, TextMinFontSize = 34;
    engine::Ref<engine::RectTransform> bgRect;
    float bgWithOffset = 0; // canvas units that the row may be wider than the background; mostly negative
    std::vector<float> spaces; // see `CenterRow`
};

} // namespace vistoro
