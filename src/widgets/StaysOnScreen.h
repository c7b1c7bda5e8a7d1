#pragma once

#include "engine/scene/Component.h"

namespace engine {
class RectTransform;
}

namespace vistoro {

/// Keeps a bubble within the screen's width, wherever the thing that it hangs on goes.
class StaysOnScreen : public engine::Component {
public:
    static void Describe(engine::Type<StaysOnScreen>& type);

    void OnCreate() override;
    void OnLateUpdate() override;

private:
    engine::Ref<engine::RectTransform> tail; // points at that thing; may be none
    float margin = 24; // canvas units
    float home = 0; // its x where there is room
};

} // namespace vistoro
