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
    void OnViewDestroyed();

    /// The view closes in an instant: the dark stays behind without it for a moment.
    bool outlivesView = false;

private:
    engine::Ref<engine::CanvasGroup> Group() const;
};

} // namespace vistoro
