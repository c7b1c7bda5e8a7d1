#pragma once

#include "engine/scene/Component.h"

namespace engine {
class CanvasGroup;
} // namespace engine

namespace vistoro {

/// The dark behind a window. It comes and goes softly, also where the window itself moves or is simply
/// there or gone: light that jumps on every tap tires the eyes. When one window follows another, the new
/// one's dark takes over from the old one's, so that the screen doesn't blink in between.
class ViewVeil : public engine::Component {
public:
    static void Describe(engine::Type<ViewVeil>& type);

    void Appear();
    void Disappear(float seconds);
    void OnViewDestroyed(); ///< what is left of the dark goes without its view

    /// For a view that moves its dark itself: 0 is clear, 1 as dark as it gets. Nothing while it isn't open.
    void Dim(float part, float seconds = 0);

private:
    engine::Ref<engine::CanvasGroup> Group() const;
    float Dark() const;
    void SetDark(float part);
    void Fade(float part, float seconds);
    void HandOver(ViewVeil& next);

    bool isPage = false; ///< not the dark behind a window but a whole screen: what stands on it goes with it
    bool isOpen = false; // its view
    bool isLeftBehind = false; // by it
};

} // namespace vistoro
