#include "store/GigBagTipView.h"

#include "core/ViewAttribute.h"
#include "engine/types/Type.h"
#include "level/LevelManager.h"
#include "services/Analytics.h"
#include "services/TalvoSDKService.h"
#include "store/GigBagManager.h"
#include "store/GigBagOffer.h"
#include "store/ItemStoreViewUtil.h"

namespace vistoro {

void GigBagTipView::Describe(engine::Type<GigBagTipView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/GigBag/GigBagTipView"));
    type.Field("offer", &GigBagTipView::offer);
}

void GigBagTipView::OnShow(const ViewDatas& datas)
{
    const bool isAutoShow = datas.Get<bool>(0);
    TalvoSDKService::SetIAPCategory(isAutoShow ? "gift_pack_popup" : ItemStoreViewUtil::GetGiftPackCategory());
    Analytics::IAPImp();
    Analytics::GiftpackPopupType(LevelManager::Instance()->CurrentPlace(), isAutoShow);
    // It stays when its time runs out, and says so, but not once it is sold.
    offer->Show(Analytics::EGifType::level_trade, { this, &ViewBase::CloseSelf },
        { this, [this, wasSold = GigBagManager::IsSold()] {
             if (!wasSold && GigBagManager::IsSold()) {
                 CloseSelf();
             }
         } });
}

void GigBagTipView::OnClose()
{
    Analytics::IAPClose();
}

} // namespace vistoro
