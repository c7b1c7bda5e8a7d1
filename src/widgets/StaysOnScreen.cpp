#include "widgets/StaysOnScreen.h"

#include "engine/types/Type.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"

#include <algorithm>
#include <cmath>

namespace vistoro {

void StaysOnScreen::Describe(engine::Type<StaysOnScreen>& type)
{
    type.Base<engine::Component>();
    type.Field("tail", &StaysOnScreen::tail);
    type.Field("margin", &StaysOnScreen::margin);
}

void StaysOnScreen::OnCreate()
{
    home = engine::RectTransform::Of(&GetObject())->AnchoredPosition().x;
}

void StaysOnScreen::OnLateUpdate()
{
    engine::RectTransform& rect = *engine::RectTransform::Of(&GetObject());
    const float unit = engine::Canvas::WorldUnitsPerUnit();
    const auto corners = rect.WorldCorners(); // the screen's middle is at 0
    const float fromHome = rect.AnchoredPosition().x - home;
    const float left = corners[0].x / unit - fromHome, right = corners[2].x / unit - fromHome;
    const float edge = engine::Canvas::Width / 2 - margin;
    const float shift = left < -edge ? -edge - left : std::min(0.0f, edge - right);
    if (std::abs(shift - fromHome) > 0.5f) {
        rect.SetAnchoredPosition({ home + shift, rect.AnchoredPosition().y });
        if (tail) {
            tail->SetAnchoredPosition({ -shift, tail->AnchoredPosition().y });
        }
    }
}

} // namespace vistoro
