#pragma once

#include "engine/scene/Component.h"

namespace engine {
class RectTransform;
}

namespace vistoro {

enum class BgTextLayoutType {
    Width = 0, ///< the background is as wide as the text
    Height = 1, ///< as high
};

/// Fits a background to its text. Call `Refresh` after the text has changed; another language
/// needs no call.
class BgTextLayout : public engine::Component {
public:
    static void Describe(engine::Type<BgTextLayout>& type);

    /// Works in the next frame, when all texts of this one are in place; nothing on an
    /// inactive object.
    void Refresh();
    /// By how much the background is larger than the text now.
    float GetFloatValue() const;

    void OnCreate() override;
    void OnDestroy() override;

private:
    engine::Task<> FitNextFrame();
    void Fit();

    BgTextLayoutType layoutType = BgTextLayoutType::Width;
    engine::Ref<engine::RectTransform> bgRect, textRect;
    float heightEdgeDistance = 0, widthEdgeDistance = 0; // canvas units around the text
    int maxLine = 0; // more lines than this make the letters smaller; 0: any number
};

} // namespace vistoro
