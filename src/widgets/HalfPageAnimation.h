#pragma once

#include "engine/anim/Tween.h"
#include "engine/scene/Component.h"
#include "engine/ui/PointerEvents.h"

#include <optional>

namespace engine {
class RectTransform;
} // namespace engine

namespace vistoro {

class ViewBase;
class ViewVeil;

/// Makes a view a sheet that comes up from the lower edge while the veil behind it
/// darkens. A finger can pull it down: a little, and it springs back; further, and it
/// leaves and takes its view along. The view itself then has no animations.
///
///     void OnInitView() override { sheet->Init(this); }
///     void OnShow(const ViewDatas&) override { sheet->ShowAnimation(); }
///     void Back() override { sheet->CloseAnimation(); }
class HalfPageAnimation : public engine::Component, public engine::DragHandler {
public:
    static void Describe(engine::Type<HalfPageAnimation>& type);

    /// Once. The sheet stands where it will be when it is open.
    void Init(const engine::Ref<ViewBase>& view);
    void ShowAnimation(); ///< from out of sight
    void Rise(); ///< from where it is, also when it was about to leave
    void CloseAnimation(); ///< and closes the view. What lies behind it can be touched at once

    void OnBeginDrag(const engine::PointerEvent& event) override { OnDrag(event); }
    void OnDrag(const engine::PointerEvent& event) override;
    void OnEndDrag(const engine::PointerEvent& event) override;

private:
    /// The finger that pulls the sheet, and how far above it the sheet's place is.
    struct Grip {
        int pointer = 0;
        float distance = 0;
    };
    engine::Tween Slide(engine::Vector2 place, float dark);
    void MoveTo(float height);
    void OnBannerChanged(const struct UpdateBannerHeightEvent& event);
    engine::Vector2 ClosedPlace() const;

    engine::Ref<engine::RectTransform> moveAnimationRect; // the sheet
    engine::Ref<engine::RectTransform> moveAnimationEndRect; // marks where it is when it is closed
    engine::Ref<ViewVeil> bgImage;
    engine::Ref<ViewBase> viewBase;

    // Places are the sheet's anchored positions, which hold when the window changes its shape.
    engine::Vector2 restPlace, openPlace; // without a banner, and above the one that is there
    bool isOpen = false; // or on its way there
    bool isSliding = false; // by itself; fingers are ignored meanwhile
    std::optional<Grip> grip;
};

} // namespace vistoro
