#include "props/CompassGuideUIView.h"

#include "core/ViewAttribute.h"
#include "engine/types/Type.h"
#include "props/CompassProp.h"
#include "props/CompassUIModel.h"
#include "props/PropBar.h"
#include "widgets/TipShaderController.h"

namespace vistoro {

using engine::Ref;

void CompassGuideUIView::Describe(engine::Type<CompassGuideUIView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("CompassGuideUIView"));
    type.Field("spotlight", &CompassGuideUIView::spotlight);
}

void CompassGuideUIView::OnShow(const ViewDatas&)
{
    const Ref<PropBar> bar = PropBar::GetRadarProp();
    const Ref<engine::Object> button = bar ? bar->Button(PropType::CompassProp) : nullptr;
    if (!button || CompassUIModel::GetCompassUsedCount() > 0) { // or they have found out by themselves
        CloseSelf();
        return;
    }
    const auto use = [this, button] {
        button->GetComponent<CompassProp>()->UseForFree();
        CloseSelf();
    };
    spotlight->ShowNoviceGuidanceHighLight(button, { this, use });
}

} // namespace vistoro
