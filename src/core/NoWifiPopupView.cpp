/*
 * Registers the view's path and its two buttons by field name, and wires both buttons to the same
 * closing method.
 */
#include "core/NoWifiPopupView.h"

#include "core/ViewAttribute.h"
#include "engine/types/Type.h"
#include "engine/ui/Button.h"

namespace vistoro {

void NoWifiPopupView::Describe(engine::Type<NoWifiPopupView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/NoWifiPopupView"));
    type.Field("btnClose", &NoWifiPopupView::btnClose);
    type.Field("cloButton", &NoWifiPopupView::cloButton);
}

void NoWifiPopupView::OnInitView()
{
    // Both references must be filled in before this runs.
    btnClose->onClick.Add({ this, &NoWifiPopupView::CloseSelf });
    cloButton->onClick.Add({ this, &NoWifiPopupView::CloseSelf });
}

} // namespace vistoro
