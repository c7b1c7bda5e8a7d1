#include "home/StoreFragmentView.h"

#include "engine/types/Type.h"
#include "services/Analytics.h"
#include "services/TalvoSDKService.h"
#include "store/StoreShelves.h"

namespace vistoro {

void StoreFragmentView::Describe(engine::Type<StoreFragmentView>& type)
{
    type.Base<ViewFragment>();
    type.Field("shelves", &StoreFragmentView::shelves);
}

void StoreFragmentView::OnInitView(const engine::Ref<ViewBase>& parent)
{
    ViewFragment::OnInitView(parent);
    shelves->Init(true, &TalvoSDKService::IAPBuySuccessTip);
}

void StoreFragmentView::OnShow()
{
    ViewFragment::OnShow();
    TalvoSDKService::SetIAPCategory(IAPCategory::home);
    shelves->Open("home_store");
    Analytics::IAPImp();
}

void StoreFragmentView::OnClose()
{
    ViewFragment::OnClose();
    Analytics::IAPClose();
}

void StoreFragmentView::RefreshView()
{
    shelves->Refresh();
}

} // namespace vistoro
