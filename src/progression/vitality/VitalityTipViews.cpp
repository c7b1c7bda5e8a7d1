#include "progression/vitality/VitalityTipViews.h"

#include "core/ViewAttribute.h"
#include "engine/types/Type.h"
#include "engine/ui/RectTransform.h"
#include "progression/vitality/VitalityCountItem.h"

namespace vistoro {

void VitalityInfoTipView::Describe(engine::Type<VitalityInfoTipView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/Vitality/VitalityInfoTipView"));
    type.Field("kindGain", &VitalityInfoTipView::kindGain);
}

void VitalityInfoTipView::OnShow(const ViewDatas& datas)
{
    ViewBase::OnShow(datas);
    ShowPart(kindGain, VitalityCountItem::KindGain() > 0);
}

void VitalityGradeTipView::Describe(engine::Type<VitalityGradeTipView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/Vitality/VitalityGradeTipView"));
}

void VitalityTipView::Describe(engine::Type<VitalityTipView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/Vitality/VitalityTipView"));
}

} // namespace vistoro
