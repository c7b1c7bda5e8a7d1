#include "store/NoadsPopupView.h"

#include "core/CoreEvents.h"
#include "core/EventMgr.h"
#include "core/ViewAttribute.h"
#include "data/GameConfig.h"
#include "data/InterstitialConfig.h"
#include "data/NoADPopupConfig.h"
#include "engine/text/Label.h"
#include "engine/text/LocalizedLabel.h"
#include "engine/types/Type.h"
#include "level/LevelManager.h"
#include "services/Analytics.h"
#include "services/IAPDefine.h"
#include "services/TalvoSDKService.h"
#include "store/StoreDoor.h"

namespace vistoro {

void NoadsPopupView::Describe(engine::Type<NoadsPopupView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/NoadsPopupView"));
    type.Field("description", &NoadsPopupView::description);
    type.Field("price", &NoadsPopupView::price);
    type.Operation("OnCloseBtnClick", &NoadsPopupView::OnCloseBtnClick);
    type.Operation("OnBuyRemoveADBtnClick", &NoadsPopupView::OnBuyRemoveADBtnClick);
}

void NoadsPopupView::OnShow(const ViewDatas&)
{
    EventMgr::Instance().AddListener<EventSubscriptionRead>({ this, &NoadsPopupView::OnStoreReady });
    TalvoSDKService::SetIAPCategory(IAPCategory::popup);
    NoADPopupConfig::SetHasSeePopup(true);
    const bool isAll = GameConfig::GetConfig<InterstitialConfig>()->enable_remove_banner;
    description->SetKey(isAll ? "iap/no_ad_popup_desc_all" : "iap/no_ad_popup_desc");
    ShowPrice();
}

void NoadsPopupView::ShowPrice()
{
    price->SetText(TalvoSDKService::GetProductPriceString(IAPDefine::GetRemoveADName()));
}

void NoadsPopupView::OnUpdate()
{
    if (IsActived() && StoreDoor::IsNoAdsSold()) {
        CloseSelf();
    }
}

void NoadsPopupView::OnCloseBtnClick()
{
    Analytics::NoAdsPopupClose(LevelManager::Instance()->CurrentPlace());
    CloseSelf();
}

void NoadsPopupView::OnBuyRemoveADBtnClick()
{
    StoreDoor::BuyNoAds({ this, &ViewBase::CloseSelf });
}

} // namespace vistoro
