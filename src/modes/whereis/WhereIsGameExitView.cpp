#include "modes/whereis/WhereIsGameExitView.h"

#include "core/ViewAttribute.h"
#include "engine/types/Type.h"

namespace vistoro {

void WhereIsGameExitView::Describe(engine::Type<WhereIsGameExitView>& type)
{
    type.Base<ExitView>();
    type.Attribute(ViewAttribute("Views/WhereIsGameExitView"));
}

} // namespace vistoro
