#pragma once

#include "engine/scene/Component.h"

namespace engine {
class RectTransform;
}

namespace vistoro {

struct NewRadarPropTouchEvent;

/// A bubble over a place in the picture. It goes with the next touch on the picture.
class ScenesImageTipBg : public engine::Component {
public:
    static void Describe(engine::Type<ScenesImageTipBg>& type);

    void Init(const engine::Vector3& place); ///< in the picture; the bubble stays within the screen

    void OnCreate() override;

private:
    void Hid(const NewRadarPropTouchEvent&);

    engine::Ref<engine::RectTransform> tail; // stays at the place
};

} // namespace vistoro
