#include "core/TipView.h"

#include "core/BgTextLayout.h"
#include "core/ViewAttribute.h"
#include "core/ViewMgr.h"
#include "engine/app/Clock.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"

namespace vistoro {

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
    }
}

void TipUtil::ShowTip(const std::string& content)
{
    ViewMgr::Instance()->ShowView<TipView>({ .data = ViewDatas::Of(content) });
}

} // namespace vistoro
