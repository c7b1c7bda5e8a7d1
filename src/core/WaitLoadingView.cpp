#include "core/WaitLoadingView.h"

#include "core/ViewAttribute.h"
#include "engine/types/Type.h"

namespace vistoro {

void WaitLoadingView::Describe(engine::Type<WaitLoadingView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/WaitLoadingView", true));
    type.Field("loading", &WaitLoadingView::loading);
    type.Field("ClassName", &WaitLoadingView::className);
    type.Field("ViewName", &WaitLoadingView::viewName);
}

} // namespace vistoro
