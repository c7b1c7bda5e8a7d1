#include "modes/events/LevelExitView.h"

#include "core/ViewAttribute.h"
#include "engine/types/Type.h"

namespace vistoro {

void LevelExitView::Describe(engine::Type<LevelExitView>& type)
{
    type.Base<ExitView>();
    type.Attribute(ViewAttribute("Views/LevelExitView"));
}

} // namespace vistoro
