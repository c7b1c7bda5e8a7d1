#include "modes/coin/CoinRuleView.h"

#include "core/ViewAttribute.h"
#include "engine/types/Type.h"

namespace vistoro {

void CoinRuleView::Describe(engine::Type<CoinRuleView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/CoinRuleView"));
}

} // namespace vistoro
