#include "core/TipView.h"

#include "core/BgTextLayout.h"
#include "core/ViewAttribute.h"
#include "core/ViewMgr.h"
#include "engine/anim/Ease.h"
#include "engine/app/Clock.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "engine/ui/RectTransform.h"

#include <algorithm>

namespace vistoro {

namespace {

constexpr float SlideTime = 0.2f; // seconds
constexpr float RestingPlace = -28; // canvas units below the upper edge

/// In from the upper edge, and out again at the end.
void Slide(engine::RectTransform& strip, float passed, float left)
{
    const float share = std::clamp(std::min(passed, left) / SlideTime, 0.0f, 1.0f);
    const float hidden = strip.Size().y;
    strip.SetAnchoredPosition(
        { 0, hidden + (RestingPlace - hidden) * engine::ApplyEase(engine::Ease::OutCubic, share) });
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
    Slide(*engine::RectTransform::Of(&bgTextLayout->GetObject()), counter, counterTime - counter);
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
        Slide(*engine::RectTransform::Of(&bgTextLayout->GetObject()), counter, counterTime - counter);
    }
}

void TipUtil::ShowTip(const std::string& content)
{
    ViewMgr::Instance()->ShowView<TipView>({ .data = ViewDatas::Of(content) });
}

} // namespace vistoro
