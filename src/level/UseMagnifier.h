#pragma once

#include "engine/scene/Component.h"

namespace vistoro {

/// The pulsing circle around the thing that a magnifier has found. It follows the thing
/// until that is tapped; meanwhile the magnifier's button rests.
class UseMagnifier : public engine::Component {
public:
    static void Describe(engine::Type<UseMagnifier>& type);

    void ShowCircle(const engine::Ref<engine::Object>& item);
    void ResetPos(); ///< hides the circle
    bool IsShowing() const { return isShowing; }

    /// Of what is seen of the thing.
    static engine::Vector3 GetCenterPoint(const engine::Object& item);

    void OnLateUpdate() override;

private:
    void FollowNow();
    static void SetButton(bool isInteractable);

    engine::Vector3 narrow { 0.7f, 0.7f, 1 }, maxNarrow { 0.8f, 0.8f, 1 }; // the pulse
    int UpdateFrequency = 2; // frames between two moves, less one
    int updateCount = 0;
    bool isShowing = false;
    engine::Ref<engine::Object> followTransform;
};

} // namespace vistoro
