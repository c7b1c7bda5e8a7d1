#pragma once

#include "engine/scene/Component.h"
#include "level/LevelViewBase.h"

namespace engine {
class AspectFitter;
class CanvasGroup;
class Image;
class Label;
class RectTransform;
} // namespace engine

namespace vistoro {

struct ResetSuccessLabelEvent;

/// Names what was just found, right above it. It goes after a moment, or with the next touch.
class ClickedSuccessLabel : public engine::Component {
public:
    static void Describe(engine::Type<ClickedSuccessLabel>& type);

    /// `name` in the player's language.
    void ShowLabel(const FoundThing& thing, const std::string& name);
    void Reset(); ///< hides it

    void OnEnable() override;
    void OnDisable() override;

private:
    void OnReset(const ResetSuccessLabelEvent&) { Reset(); }
    void ChangeWidth();

    engine::Ref<engine::AspectFitter> _fitter;
    engine::Ref<engine::Image> _itemImage;
    engine::Ref<engine::Label> _itemName;
    engine::Ref<engine::CanvasGroup> group;
    engine::Ref<engine::RectTransform> bg;
    float offset = 80, minSize = 202, maxSize = 320; // widths, canvas units
    engine::Routine waitReset;
};

} // namespace vistoro
