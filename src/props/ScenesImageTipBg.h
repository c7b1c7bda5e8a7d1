#pragma once

#include "engine/scene/Component.h"
#include "engine/types/Vector.h"

namespace engine {
class RectTransform;
}

namespace vistoro {

struct NewRadarPropTouchEvent;

/// A bubble over a place in the picture. It goes with the next touch on the picture.
class ScenesImageTipBg : public engine::Component {
public:
    static void Describe(engine::Type<ScenesImageTipBg>& type);

    void Init(const engine::Vector3& placeInPicture); ///< the bubble stays within the screen

    void OnCreate() override;
    void OnLateUpdate() override { StandAtPlace(); } ///< the window may change its shape

private:
    void StandAtPlace();
    void Hid(const NewRadarPropTouchEvent&);

    engine::Vector3 place; // in the picture
    engine::Ref<engine::RectTransform> tail; // stays at the place
};

} // namespace vistoro
