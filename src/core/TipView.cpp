#include "core/TipView.h"

#include "core/BgTextLayout.h"
#include "core/ViewAttribute.h"
#include "core/ViewMgr.h"
#include "engine/anim/Ease.h"
#include "engine/app/Clock.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"

#include <algorithm>

namespace vistoro {

namespace {

constexpr float SlideTime = 0.2f; // seconds
constexpr float Margin = 28; // canvas units

/// The ribbon with the title of the dialog in front; empty on other screens.
engine::Ref<engine::RectTransform> TitleInFront()
{
    const engine::Ref<ViewBase> front = ViewMgr::GetTopView();
    if (!front) {
        return {};
    }
    for (const engine::Ref<engine::Label>& label : front->GetObject().FindComponents<engine::Label>()) {
        const engine::Ref<engine::Object> parent = label->GetObject().Parent();
        if (parent && parent->Name() == "Ribbon" && parent->Parent()->Name() == "Window") {
            return engine::RectTransform::Of(parent);
        }
    }
    return {};
}

/// Below the notch, or below a title that stands there: as it does on a tall dialog in a short window.
float RestingPlace(const engine::RectTransform& strip, const engine::Ref<engine::RectTransform>& title)
{
    const float highest = -engine::Canvas::NotchHeight() - Margin;
    if (!title) {
        return highest;
    }
    const engine::RectTransform& screen = *engine::RectTransform::Of(strip.GetObject().Parent());
    const auto place = [&](float y) { return screen.ToLocal(title->ToWorld({ 0, y, 0 })).y - screen.GetRect().Top(); };
    const engine::Rect& area = title->GetRect();
    const bool isInTheWay = place(area.Top()) > highest - strip.Size().y;
    return isInTheWay ? place(area.y) - Margin : highest;
}

} // namespace

void TipView::Describe(engine::Type<TipView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/TipView", true));
    type.Field("txtContent", &TipView::txtContent);
    type.Field("bgTextLayout", &TipView::bgTextLayout);
}

void TipView::OnShow(const ViewDatas& datas)
{
    counter = 0;
    txtContent->SetText(datas.Get<std::string>(0));
    bgTextLayout->Refresh();
    title = TitleInFront();
    Slide();
}

void TipView::OnUpdate()
{
    if (!IsActived()) {
        return;
    }
    counter += engine::Clock::Step();
    if (counter > counterTime) {
        counter = 0;
        CloseSelf();
    } else {
        Slide();
    }
}

/// In from the upper edge, and out again at the end.
void TipView::Slide()
{
    engine::RectTransform& strip = *engine::RectTransform::Of(&bgTextLayout->GetObject());
    const float share = std::clamp(std::min(counter, counterTime - counter) / SlideTime, 0.0f, 1.0f);
    const float hidden = strip.Size().y;
    strip.SetAnchoredPosition(
        { 0, hidden + (RestingPlace(strip, title) - hidden) * engine::ApplyEase(engine::Ease::OutCubic, share) });
}

void TipUtil::ShowTip(const std::string& content)
{
    ViewMgr::Instance()->ShowView<TipView>({ .data = ViewDatas::Of(content) });
}

} // namespace vistoro
