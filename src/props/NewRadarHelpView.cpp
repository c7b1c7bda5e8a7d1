#include "props/NewRadarHelpView.h"

#include "core/ViewAttribute.h"
#include "engine/types/Type.h"

namespace vistoro {

void NewRadarHelpView::Describe(engine::Type<NewRadarHelpView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/NewRadar/NewRadarHelpView"));
}

} // namespace vistoro
