#pragma once

#include "core/ComponentSingleton.h"
#include "engine/assets/Assets.h"
#include "engine/input/Touches.h"
#include "engine/types/Callback.h"
#include "engine/types/Vector.h"

namespace engine {
class Camera;
class Collider;
class Template;
} // namespace engine

namespace vistoro {

class LevelErrorItem;

/// Turns touches on a level's picture into pans, zooms and taps. It moves the level camera
/// within the part of the picture that is open, and tells whom a tap has hit; a tap that
/// hits nothing shows a small mark.
///
/// Each finger taps for itself, since fast players tap with two thumbs in turn: two fingers
/// are a pinch only once their distance has changed. Three rules tell a tap: it may last as
/// long as it likes (but among others it must be short, or the hand just rests there), it
/// must not have moved, and only a short one can be a miss. Fingers that went down on a
/// widget do nothing here, and three on the picture do neither.
class GameTouchManager : public ComponentSingleton<GameTouchManager> {
public:
    static void Describe(engine::Type<GameTouchManager>& type);

    /// A tap has hit this collider.
    engine::Event<const engine::Ref<engine::Collider>&> OnClickCollider;

    /// What `StartTouch` puts below the picture. Reading it takes longer than a frame.
    engine::AssetLoad LoadBottomCloud() const;
    /// A new picture, and the part of it that may be seen.
    void StartTouch(engine::Vector2 leftBottom, engine::Vector2 topRight);
    void StartTouch() { isTouch = true; } ///< after `StopTouch`
    void StopTouch() { isTouch = false; }
    /// The part of the picture that may be seen. A strip of cloud hides what lies below it. When the camera flies
    /// there, the strip comes along in the same time.
    void SetArea(engine::Vector2 leftBottom, engine::Vector2 topRight, float flight = 0);
    const engine::Rect& Area() const { return area; } ///< the strip included

    /// Where the camera has to stand to show this point as close to the middle as the picture's
    /// edges allow, at a size (half the visible height) or as near as can be.
    engine::Vector3 JudgeWhetherCameraIsOut(const engine::Vector3& target, float size) const;
    engine::Vector3 JudgeWhetherCameraIsOut(const engine::Vector3& target) const
    {
        return JudgeWhetherCameraIsOut(target, minScale);
    }
    float GetMaxScale() const; ///< how far this device may zoom out

    /// What a tap on this pixel would hit; none is a miss.
    engine::Ref<engine::Collider> Cast(engine::Vector2 pixel) const;

    float minScale = 3; ///< the closest zoom; each level sets its own
    bool HaveUIMask = false; ///< a lesson covers the picture: no tap counts

    // The lesson about zooming waits for `EventTouchScale`.
    static bool& IsScaleOPRaiseEvent(); ///< raise it for two fingers
    static bool& IsTouchScaleOPRaiseEvent(); ///< and for one, when both are set

    void OnUpdate() override;

private:
    /// What a touch has done so far.
    struct Finger {
        engine::Touch touch; // in this frame
        float time = 0; // seconds since it went down
        bool isOnWidget = false; // it went down there, or has slid there alone
        bool isMove = false; // so it is no tap
        bool hadCompany = false; // of another finger on the picture
    };

    void FollowFingers();
    void OnTouchBegan() const;
    void RaiseTouchScale() const;
    void MoveView();
    void Pan(Finger& finger);
    void Pinch(Finger& one, Finger& two);
    void Zoom(float change, engine::Vector2 middle);
    float WidestView() const; ///< half the height at which nothing beyond the picture shows
    void KeepInside(); ///< the window has another shape now
    void ZoomAbout(engine::Vector2 pixel, float size);
    void JudgeTaps();
    void JudgeIsClicked(engine::Vector2 pixel); ///< a short tap that hit nothing

    engine::Ref<engine::Camera> mainCamera;
    float scaleSensitivity = 15; // change of size for 1,000 pixels
    engine::Ref<engine::Template> bottomCloud, clickedMiss;
    engine::Ref<engine::Object> bottomCloudInstance;

    engine::Rect area; // of the picture, world units
    engine::Vector2 screen; // in the last frame, pixels
    bool isTouch = false;

    std::vector<Finger> fingers;
    float moveMinimumDistance = 0; // pixels in a frame that make it a move

    // Of two fingers on the picture, in pixels.
    enum class Pair { None, Resting, Pinching } pair = Pair::None;
    float restDistance = 0; // when they had both gone down
    float lateDistance = 0; // in the last frame
};

} // namespace vistoro
