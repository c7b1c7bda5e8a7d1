#include "progression/vitality/VitalityTipViews.h"

#include "core/ViewAttribute.h"
#include "engine/types/Type.h"

namespace vistoro {

void VitalityInfoTipView::Describe(engine::Type<VitalityInfoTipView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/Vitality/VitalityInfoTipView"));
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
