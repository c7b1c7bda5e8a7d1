#pragma once

#include "engine/scene/Component.h"
#include "engine/types/Callback.h"

namespace engine {
class CanvasGroup;
}

namespace vistoro {

struct LevelViewCloseEvent;
struct MatchSelectEvent;
struct OnFindItemEventSuccess;

/// A compass in use: it lies on the level's screen and turns to the nearest thing that can be
/// found now, for some seconds. Its time stands still while another view covers the level.
class CompassUIView : public engine::Component {
public:
    static void Describe(engine::Type<CompassUIView>& type);

    /// `closed` runs when the time is up, but not when the level is left before.
    void Open(float durationTime, bool isShowGreenCircle, engine::Action closed);
    int SecondsLeft() const; ///< begun ones count

    void OnCreate() override;
    void OnUpdate() override;

private:
    void FindTargetItem();
    bool StaysBelow(const engine::Object& item) const; ///< under the buttons, however far down the view goes
    engine::Vector2 DirectionTo(const engine::Object& item) const; ///< in the interface, to where it is seen
    void PointToTargetItem(float step);
    void SetShaking(bool value);
    void OnFind(const OnFindItemEventSuccess&);
    void OnSelect(const MatchSelectEvent&);
    void OnLevelClosed(const LevelViewCloseEvent&) { CloseCompassUI(); }
    void CloseCompassUI();
    void PlayStartEffect();
    void PlayReleaseEffect();

    engine::Ref<engine::Object> compassImage;
    engine::Ref<engine::CanvasGroup> fade;

    float durationTime = 15; // seconds
    bool isShowGreenCircle = false; // around the target
    engine::Action closed;

    engine::Ref<engine::Object> currentTarget;
    float searchTime = 0; // since the last search
    float runTime = 0;
    int findCount = 0; // finds while it ran
    float angle = 0; // degrees; 0 points up
    bool isOpening = true, isShaking = false, isClosed = false;
};

} // namespace vistoro
