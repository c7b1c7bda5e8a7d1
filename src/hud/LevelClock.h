#pragma once

#include "engine/scene/Component.h"
#include "engine/types/Callback.h"

#include <string>

namespace engine {
class Image;
class Label;
class Slider;
class Sprite;
} // namespace engine

namespace vistoro {

class LevelProgressItemBase;

/// The clock of a level that is played against time: a bar that runs out, and the minutes on
/// it and on the small badge. The last ten seconds are red and shake.
///
/// It stands still until someone lets it run, whenever someone holds it, and while the player sees something else:
/// what comes up by itself holds it, too.
class LevelClock : public engine::Component {
public:
    static void Describe(engine::Type<LevelClock>& type);

    void Begin(float seconds, engine::Action timeOut); ///< held
    void PauseTime() { pauseTime = true; }
    void ContinueTime() { pauseTime = false; }
    void AddTime(); ///< what an hourglass is worth; it runs on even when it had run out
    void RunOut() { currentTime = 0; } ///< for developers
    bool IsTimeOut() const { return isTimeOut; }
    float TotalTime() const { return totalTime; } ///< seconds since the beginning, pauses too

    static std::string GetTimeString(float seconds); ///< "02:00"

    void OnUpdate() override;

private:
    void ShowTime();
    void ShowBar();

    engine::Ref<engine::Slider> slider;
    engine::Ref<engine::Image> sliderImage;
    engine::Ref<engine::Label> timeText;
    engine::Ref<LevelProgressItemBase> levelProgressItem;
    engine::Ref<engine::Sprite> usualBar, lateBar;

    engine::Action timeOut;
    float currentTime = 0; // seconds left
    float totalTime = 0;
    float sinceShown = 0; // seconds since the text was changed
    int remainTime = 0; // whole seconds, at the last change
    bool pauseTime = true, isTimeOut = false;
};

} // namespace vistoro
