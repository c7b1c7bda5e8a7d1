#include "home/RestoreProgressView.h"

#include "core/BgTextLayout.h"
#include "core/ViewAttribute.h"
#include "engine/types/Type.h"
#include "engine/ui/Button.h"
#include "home/RestoreProgressManager.h"
#include "level/PopupWindowsMgr.h"
#include "services/Analytics.h"
#include "store/SubscriptionRewards.h"

namespace vistoro {

void RestoreProgressView::Describe(engine::Type<RestoreProgressView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/NewView/MainView/RestoreProgressView"));
    type.Field("btnRestore", &RestoreProgressView::btnRestore);
    type.Field("btnClose", &RestoreProgressView::btnClose);
    type.Field("bgTextLayout", &RestoreProgressView::bgTextLayout);
}

void RestoreProgressView::OnInitView()
{
    btnRestore->onClick.Add({ this, &RestoreProgressView::OnRestoreBtnClick });
    btnClose->onClick.Add({ this, &RestoreProgressView::CloseSelf });
}

void RestoreProgressView::OnShow(const ViewDatas&)
{
    bgTextLayout->Refresh();
}

void RestoreProgressView::OnClose()
{
    Analytics::RestorePopUpViewAnalyticsEvent("close");
    if (!isWanted) {
        RestoreProgressManager::OfferNoMore();
    }
    PopupWindowsMgr::Instance()->TryShowView<SubscriptionCoinPopupView>(); // today's coins have let it go first
}

void RestoreProgressView::OnRestoreBtnClick()
{
    Analytics::RestorePopUpViewAnalyticsEvent("recovery");
    isWanted = true;
    RestoreProgressManager::OnRestoreProgressBtnClick();
    CloseSelf();
}

} // namespace vistoro
