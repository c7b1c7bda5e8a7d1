#include "store/IAPLoadingView.h"

#include "core/ViewAttribute.h"
#include "engine/types/Type.h"
#include "sdk/TalvoSDK.h"

namespace vistoro {

void IAPLoadingView::Describe(engine::Type<IAPLoadingView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/IAPLoadingView", true));
}

void IAPLoadingView::OnUpdate()
{
    if (IsActived() && Talvo::TalvoSDK::TryGetCurrentProductId().empty()) {
        CloseSelf();
    }
}

} // namespace vistoro
