#include "store/LevelStoreView.h"

#include "core/ViewAttribute.h"
#include "engine/types/Type.h"
#include "services/Analytics.h"
#include "services/TalvoSDKService.h"
#include "store/ItemStoreViewUtil.h"
#include "store/StoreShelves.h"
#include "widgets/CoinLabelView.h"

namespace vistoro {

void LevelStoreView::Describe(engine::Type<LevelStoreView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/LevelStoreView"));
    type.Field("shelves", &LevelStoreView::shelves);
    type.Field("coinLabel", &LevelStoreView::coinLabel);
}

void LevelStoreView::OnInitView()
{
    coinLabel->InitCoinLabel({}, false);
    shelves->Init(false, { this, &LevelStoreView::OnBuySuccessCallback });
}

void LevelStoreView::OnShow(const ViewDatas&)
{
    TalvoSDKService::SetIAPCategory(ItemStoreViewUtil::GetLevelStoreCategory());
    shelves->Open(ItemStoreViewUtil::GetLevelSubscriptionCategory());
    Analytics::IAPImp();
}

void LevelStoreView::OnClose()
{
    Analytics::IAPClose();
}

void LevelStoreView::OnBuySuccessCallback()
{
    TalvoSDKService::IAPBuySuccessTip();
    CloseSelf();
}

} // namespace vistoro
