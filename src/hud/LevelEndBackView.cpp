#include "hud/LevelEndBackView.h"

#include "core/ViewAttribute.h"
#include "engine/types/Type.h"

namespace vistoro {

void LevelEndBackView::Describe(engine::Type<LevelEndBackView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/LevelEndBackView"));
}

} // namespace vistoro
