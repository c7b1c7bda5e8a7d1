#pragma once

#include "engine/scene/Component.h"
#include "level/QueueTaskManager.h"

#include <optional>

namespace vistoro {

/// The pulsing circle around the thing that a magnifier has found. It follows the thing
/// until that is tapped; from the search on the magnifier's button rests, so that nobody
/// spends another one on the same thing.
class UseMagnifier : public engine::Component {
public:
    static void Describe(engine::Type<UseMagnifier>& type);

    void Search(const engine::Ref<engine::Object>& item, float seconds); ///< until the camera is there
    void ResetPos(); ///< hides the circle, or ends the search for its thing
    bool IsShowing() const { return isShowing; }

    /// Of what is seen of the thing.
    static engine::Vector3 GetCenterPoint(const engine::Object& item);

    void OnLateUpdate() override;

private:
    void ShowCircle();
    void FollowNow();
    static void SetButton(bool isInteractable);

    engine::Vector3 narrow { 0.7f, 0.7f, 1 }, maxNarrow { 0.8f, 0.8f, 1 }; // the pulse
    int UpdateFrequency = 2; // frames between two moves, less one
    int updateCount = 0;
    bool isShowing = false;
    int search = 0; // the running one: earlier ones that still wait for the camera are over
    engine::Ref<engine::Object> followTransform;
    std::optional<QueueLock> popupsWait; ///< until the player has seen the thing
};

} // namespace vistoro
