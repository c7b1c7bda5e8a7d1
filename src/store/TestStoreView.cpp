#include "store/TestStoreView.h"

#include "core/ViewAttribute.h"
#include "core/ViewMgr.h"
#include "engine/text/Label.h"
#include "engine/text/ReadingOrder.h"
#include "engine/types/Type.h"
#include "engine/ui/Button.h"
#include "sdk/facade/PurchaseFacade.h"

namespace vistoro {

using Talvo::LocalStoreFront;

void TestStoreView::Describe(engine::Type<TestStoreView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/TestStoreView"));
    type.Field("product", &TestStoreView::product);
    type.Field("price", &TestStoreView::price);
}

void TestStoreView::Install()
{
    LocalStoreFront::Instance().SetDialog(
        [](const Talvo::StoreProduct& product, const LocalStoreFront::Answer& answer) {
            ViewMgr::Instance()->ShowView<TestStoreView>({
                .data = ViewDatas::Of(product.id, engine::ToDrawingOrder(product.priceText), answer),
                .failed = [answer] { answer(Talvo::PurchaseFacade::BuyFail_PurchasingUnavailable); },
            });
        });
}

void TestStoreView::OnInitView()
{
    for (const engine::Ref<engine::Button>& button : GetObject().FindComponents<engine::Button>()) {
        button->onClick.Add({ this, [this, outcome = button->GetObject().Name()] { End(outcome); } });
    }
}

void TestStoreView::OnShow(const ViewDatas& datas)
{
    product->SetText(datas.Get<std::string>(0));
    price->SetText(datas.Get<std::string>(1));
    answer = datas.Get<LocalStoreFront::Answer>(2);
}

void TestStoreView::End(const std::string& outcome)
{
    answer(outcome);
    CloseSelf();
}

} // namespace vistoro
