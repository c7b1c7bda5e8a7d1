#include "hud/LevelClock.h"

#include "core/MusicManager.h"
#include "core/TimeUtil.h"
#include "engine/anim/Tween.h"
#include "engine/app/Clock.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "services/FirebaseUtil.h"
#include "widgets/LevelProgressItem.h"
#include "widgets/LevelScreen.h"

#include <cmath>

namespace vistoro {

namespace {

constexpr float ShowInterval = 0.5f; // seconds between two changes of the text
constexpr float BarSteps = 10; // a second: nobody sees smaller ones, and for each the whole level is drawn anew
constexpr int LastSeconds = 10;
constexpr float ShakeStrength = 1.5f; // canvas units
constexpr engine::Color UsualText { 1, 1, 1, 1 }, LateText { 1, 0.6f, 0.52f, 1 }; // of the badge

} // namespace

void LevelClock::Describe(engine::Type<LevelClock>& type)
{
    type.Base<engine::Component>();
    type.Field("slider", &LevelClock::slider);
    type.Field("sliderImage", &LevelClock::sliderImage);
    type.Field("timeText", &LevelClock::timeText);
    type.Field("levelProgressItem", &LevelClock::levelProgressItem);
    type.Field("usualBar", &LevelClock::usualBar);
    type.Field("lateBar", &LevelClock::lateBar);
    type.Field("currentTime", &LevelClock::currentTime);
}

void LevelClock::Begin(float seconds, engine::Action action)
{
    timeOut = std::move(action);
    slider->SetRange(0, seconds);
    currentTime = seconds;
    totalTime = sinceShown = 0;
    pauseTime = true;
    isTimeOut = false;
    ShowTime();
}

void LevelClock::AddTime()
{
    // The last frame of a clock that has run out went a little below zero.
    currentTime += static_cast<float>(FirebaseUtil::HourglassAddTime()) + (currentTime < 0 ? 1 : 0);
    sinceShown = 0;
    isTimeOut = false;
    engine::KillTweens(timeText->GetTransform());
    ShowTime();
}

void LevelClock::OnUpdate()
{
    totalTime += engine::Clock::Step();
    if (pauseTime || isTimeOut || !LevelScreen::IsWatched()) {
        return;
    }
    if (currentTime <= 0) {
        isTimeOut = true;
        timeOut();
        return;
    }
    currentTime -= engine::Clock::Step();
    sinceShown += engine::Clock::Step();
    ShowBar();
    if (sinceShown <= ShowInterval) {
        return;
    }
    sinceShown -= ShowInterval;
    ShowTime();
    if (std::exchange(remainTime, static_cast<int>(currentTime)) == remainTime) {
        return;
    }
    if (remainTime == LastSeconds) {
        engine::Shake(engine::Ref<engine::Object>(&timeText->GetObject()), { ShakeStrength, ShakeStrength, 0 },
            LastSeconds, 10, 90, false);
    } else if (remainTime == LastSeconds - 1) {
        MusicManager::Instance()->PlayEffectMusic(ESoundType::CountDown);
    }
}

void LevelClock::ShowTime()
{
    const bool isLate = currentTime <= LastSeconds;
    const std::string text = GetTimeString(currentTime);
    ShowBar();
    sliderImage->SetSprite(isLate ? lateBar : usualBar);
    timeText->SetText(text);
    levelProgressItem->UpdateTime(text);
    levelProgressItem->UpdateTimeColor(isLate ? LateText : UsualText);
}

void LevelClock::ShowBar()
{
    slider->SetValue(std::ceil(currentTime * BarSteps) / BarSteps);
}

std::string LevelClock::GetTimeString(float seconds)
{
    return TimeUtil::ShortCountdown(static_cast<std::int64_t>(seconds));
}

} // namespace vistoro
