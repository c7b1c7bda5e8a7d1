#pragma once

#include "engine/scene/Component.h"

namespace engine {
class RectTransform;
}

namespace vistoro {

/// Keeps its panel clear of the screen's notches and rounded corners.
class AdapterSafeArea : public engine::Component {
public:
    static void Describe(engine::Type<AdapterSafeArea>& type);

    void ApplySafeArea(const engine::Rect& safeArea);
    static engine::Rect GetSafeArea(); ///< pixels

    void OnCreate() override;
    void OnUpdate() override { Refresh(); }

private:
    void Refresh();

    engine::Ref<engine::RectTransform> rectPanel;
    engine::Rect lastSafeArea;
};

/// The same, and the panel's lower edge stays above the advertisement at the bottom.
class AdapterBannerSafeArea : public engine::Component {
public:
    static void Describe(engine::Type<AdapterBannerSafeArea>& type);

    static float BannerHeight(); ///< pixels; one number for the whole game
    static float BannerUnits(); ///< the same in canvas units, measured now
    static float curBannerHeight() { return BannerHeight(); }
    static void UpdateBannerHeight();
    /// Who knows the banner's height. The ad policy stands above the widgets, so it comes here.
    static void SetMeasure(float (*measure)());
    static engine::Rect GetSafeArea() { return AdapterSafeArea::GetSafeArea(); }

    void OnCreate() override; // screens measure themselves as soon as they show
    void OnUpdate() override { Refresh(); }

private:
    void Refresh();
    void Apply();
    void OnUpdateBannerHeight(const struct UpdateBannerHeightEvent& event);

    float distance = 0; // canvas units to the banner, where a list of buttons would end right on it
    engine::Ref<engine::RectTransform> rectPanel;
    engine::Rect lastSafeArea;
    float prevBannerHeight = 0;
};

} // namespace vistoro
