#include "modes/match/MatchTouch.h"

#include "core/EventMgr.h"
#include "engine/app/Clock.h"
#include "engine/types/Type.h"
#include "engine/ui/ScrollView.h"

#include <algorithm>
#include <cmath>

namespace vistoro {

namespace {

constexpr float SnapSeconds = 0.345f;
constexpr double RestSeconds = 0.1; // a finger that has been still for so long swipes no more

} // namespace

void MatchTouch::Describe(engine::Type<MatchTouch>& type)
{
    type.Base<engine::Component>();
    type.Field("scrollRect", &MatchTouch::scrollRect);
    type.Field("count", &MatchTouch::count);
    type.Field("minV", &MatchTouch::minV);
}

void MatchTouch::ShowPage(int wanted)
{
    page = std::clamp(wanted, 0, count - 1);
    tweener.Kill();
    EventMgr::Instance().Raise(OnMatchPageChangeEvent(page));
    const float place = static_cast<float>(page) / static_cast<float>(std::max(count - 1, 1));
    tweener = engine::ScrollToX(scrollRect, place, SnapSeconds);
}

void MatchTouch::OnBeginDrag(const engine::PointerEvent&)
{
    tweener.Kill();
    startPos = scrollRect->HorizontalPosition();
    V = 0;
}

void MatchTouch::OnDrag(const engine::PointerEvent& event)
{
    const float seconds = engine::Clock::UnscaledStep();
    if (seconds > 0 && event.movement.x != 0) {
        V = std::abs(event.movement.x / seconds);
        movedAt = engine::Clock::UnscaledTime();
    }
}

void MatchTouch::OnEndDrag(const engine::PointerEvent&)
{
    ShowPage(PageAfterDrag());
}

void MatchTouch::OnWheel(const engine::PointerEvent&, float lines)
{
    ShowPage(lines < 0 ? page + 1 : page - 1);
}

int MatchTouch::PageAfterDrag() const
{
    const float place = scrollRect->HorizontalPosition();
    if (V > minV && engine::Clock::UnscaledTime() - movedAt < RestSeconds) {
        return place > startPos ? page + 1 : page - 1;
    }
    return static_cast<int>(std::lround(place * static_cast<float>(count - 1)));
}

} // namespace vistoro
