#include "hud/BottomItemTip.h"

#include "core/CoreEvents.h"
#include "core/EventMgr.h"
#include "engine/anim/Tween.h"
#include "engine/app/Clock.h"
#include "engine/types/Type.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "widgets/LevelScreen.h"

#include <algorithm>
#include <cmath>

namespace vistoro {

namespace {

constexpr float RiseSeconds = 0.25f;
constexpr double SameTapSeconds = 0.5; // from touch to release
constexpr float ScreenWidth = 1080, Edge = 20; // canvas units
constexpr float UnderArrows = 110; // canvas units: entries there have been scrolled away

} // namespace

void BottomItemTip::Describe(engine::Type<BottomItemTip>& type)
{
    type.Base<engine::Component>();
    type.Field("tipRect", &BottomItemTip::tipRect);
    type.Field("tip", &BottomItemTip::tip);
    type.Field("tipEndPos", &BottomItemTip::tipEndPos);
}

void BottomItemTip::OnCreate()
{
    tip->SetAlpha(0);
    EventMgr::Instance().AddListener<ResetLevelBottomItemTip>({ this, &BottomItemTip::ResetTip });
}

bool BottomItemTip::Open(const Entry& entry, bool secondTapCloses)
{
    if (shownFor) {
        ResetTip({}); // this tap was shorter than a frame: its touch is told only now
    }
    const bool isSecondTap = std::exchange(hiddenFor, {}) == entry && engine::Clock::Time() - hiddenAt < SameTapSeconds;
    if (isSecondTap && secondTapCloses) {
        return false;
    }
    shownFor = entry;
    openedIn = engine::Clock::Frame();
    appearing.Stop();
    return true;
}

void BottomItemTip::Rise()
{
    if (!shownFor) {
        return;
    }
    engine::KillTweens(*tipRect);
    height = 0;
    StandOverEntry();
    tip->SetAlpha(1);
    engine::Animate([this] { return height; }, [this](float value) { height = value; }, tipEndPos, RiseSeconds)
        .SetTarget(*tipRect);
}

void BottomItemTip::OnLateUpdate()
{
    if (tip->Alpha() > 0 && !(shownFor && StandOverEntry())) {
        Hide();
    }
}

bool BottomItemTip::StandOverEntry()
{
    tipRect->SetPosition(shownFor->Position());
    const auto [x, y] = tipRect->AnchoredPosition();
    const float room = (ScreenWidth - tipRect->Size().x) / 2 - Edge;
    tipRect->SetAnchoredPosition({ std::clamp(x, -room, room), y + height });
    return std::abs(x) < ScreenWidth / 2 - UnderArrows;
}

engine::Task<> BottomItemTip::HideTipsByTime(double seconds)
{
    co_await engine::Seconds(seconds);
    co_await engine::Until(&LevelScreen::IsWatched);
    Hide();
}

BottomItemTip::Entry BottomItemTip::Hide()
{
    engine::KillTweens(*tipRect);
    tip->SetAlpha(0);
    return std::exchange(shownFor, {});
}

void BottomItemTip::ResetTip(const ResetLevelBottomItemTip&)
{
    if (openedIn == engine::Clock::Frame()) {
        return; // the touch that has opened it: it was shorter than a frame
    }
    if (GetComponent<engine::Canvas>()) {
        return; // a lesson has lifted it above the dark, and still talks about it
    }
    appearing.Stop();
    hiddenFor = Hide();
    hiddenAt = engine::Clock::Time();
}

} // namespace vistoro
