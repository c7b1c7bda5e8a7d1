#pragma once

#include "engine/scene/Component.h"

#include <string>

namespace engine {
class SkeletonGraphic;
}

namespace vistoro {

/// Keeps its object on a bone of a figure, so that a coin stays in a hand. It follows the
/// bone's place only as a child of the figure.
class BeginBone : public engine::Component {
public:
    static void Describe(engine::Type<BeginBone>& type);

    void BegineBone(); ///< goes to where the bone is now

    void OnLateUpdate() override { BegineBone(); }

private:
    engine::Ref<engine::SkeletonGraphic> skeletonGraphic;
    std::string boneName; // an unknown one moves nothing
    bool followXYPosition = true, followZPosition = true, followBoneRotation = true;
    bool followLocalScale = false, followSkeletonFlip = true;
    float offcetX = 0, offcetY = 0; // canvas units from the bone
};

} // namespace vistoro
