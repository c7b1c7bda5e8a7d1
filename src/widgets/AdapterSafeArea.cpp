#include "widgets/AdapterSafeArea.h"

#include "core/CoreEvents.h"
#include "core/EventMgr.h"
#include "engine/app/App.h"
#include "engine/render/Screen.h"
#include "engine/types/Type.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"

#include <cmath>

namespace vistoro {

using engine::Rect;
using engine::RectTransform;
using engine::Vector2;

namespace {

struct Banner {
    float height = 200; // pixels; until it has been measured
    float (*measure)() = nullptr; // none: there is no banner
};

void FitToScreen(const engine::Ref<RectTransform>& panel, const Rect& safeArea, float bannerHeight)
{
    if (panel) {
        const Vector2 screen = engine::Screen::Size();
        panel->SetAnchors({ safeArea.x / screen.x, (safeArea.y + bannerHeight) / screen.y },
            { (safeArea.x + safeArea.width) / screen.x, (safeArea.y + safeArea.height) / screen.y });
    }
}

} // namespace

void AdapterSafeArea::Describe(engine::Type<AdapterSafeArea>& type)
{
    type.Base<Component>();
}

Rect AdapterSafeArea::GetSafeArea()
{
    return engine::Screen::SafeArea();
}

void AdapterSafeArea::OnCreate()
{
    rectPanel = RectTransform::Of(&GetObject());
    Refresh();
}

void AdapterSafeArea::Refresh()
{
    if (const Rect safeArea = GetSafeArea(); !(safeArea == lastSafeArea)) {
        ApplySafeArea(safeArea);
    }
}

void AdapterSafeArea::ApplySafeArea(const Rect& safeArea)
{
    lastSafeArea = safeArea;
    FitToScreen(rectPanel, safeArea, 0);
}

void AdapterBannerSafeArea::Describe(engine::Type<AdapterBannerSafeArea>& type)
{
    type.Base<Component>();
    type.Field("distance", &AdapterBannerSafeArea::distance);
}

float AdapterBannerSafeArea::BannerHeight()
{
    return engine::PerRun<Banner>().height;
}

float AdapterBannerSafeArea::BannerUnits()
{
    UpdateBannerHeight();
    return BannerHeight() * engine::Canvas::Width / static_cast<float>(engine::Screen::Width());
}

void AdapterBannerSafeArea::UpdateBannerHeight()
{
    auto& banner = engine::PerRun<Banner>();
    banner.height = banner.measure == nullptr ? 0 : banner.measure();
}

void AdapterBannerSafeArea::SetMeasure(float (*measure)())
{
    engine::PerRun<Banner>().measure = measure;
}

void AdapterBannerSafeArea::OnCreate()
{
    rectPanel = RectTransform::Of(&GetObject());
    EventMgr::Instance().AddListener<UpdateBannerHeightEvent>({ this, &AdapterBannerSafeArea::OnUpdateBannerHeight });
    UpdateBannerHeight();
    Refresh();
}

void AdapterBannerSafeArea::OnUpdateBannerHeight(const UpdateBannerHeightEvent&)
{
    UpdateBannerHeight();
    Apply();
}

void AdapterBannerSafeArea::Refresh()
{
    const bool isResized = !(GetSafeArea() == lastSafeArea);
    if (isResized) {
        UpdateBannerHeight(); // the banner grows with the screen's width
    }
    if (isResized || std::abs(BannerHeight() - prevBannerHeight) > 0.01f) {
        Apply();
    }
}

void AdapterBannerSafeArea::Apply()
{
    lastSafeArea = GetSafeArea();
    prevBannerHeight = BannerHeight();
    const float pixelsPerUnit = static_cast<float>(engine::Screen::Width()) / engine::Canvas::Width;
    const float between = prevBannerHeight > 0 ? distance * pixelsPerUnit : 0;
    FitToScreen(rectPanel, lastSafeArea, prevBannerHeight + between);
}

} // namespace vistoro
