#include "modes/events/LevelExitView.h"

#include "core/ViewAttribute.h"
#include "engine/types/Type.h"
#include "store/ADExtension.h"

namespace vistoro {

void LevelExitView::Describe(engine::Type<LevelExitView>& type)
{
    type.Base<ExitView>();
    type.Attribute(ViewAttribute("Views/LevelExitView"));
}

void LevelExitView::OnYes()
{
    ADExtension::ShowInterstitialBefore({ this, [this] { ExitView::OnYes(); } });
}

} // namespace vistoro
