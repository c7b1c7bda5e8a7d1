#include "store/ProductCategoryView.h"

#include "core/CoreEvents.h"
#include "core/EventMgr.h"
#include "core/ILUtil.h"
#include "core/TextTools.h"
#include "data/PlayerDataMgr.h"
#include "engine/anim/Tween.h"
#include "engine/scene/Template.h"
#include "engine/text/Label.h"
#include "engine/text/LocalizedLabel.h"
#include "engine/types/Type.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "level/LevelManager.h"
#include "services/Analytics.h"
#include "store/CoinPrice.h"
#include "store/IAPConfig.h"
#include "store/MainStoreShowConfig.h"
#include "store/StoreCells.h"

namespace vistoro {

namespace {

constexpr float RiseTo = 150, RiseSeconds = 0.5f, GrowSeconds = 0.2f, FadeSeconds = 0.2f;

} // namespace

void ProductCategoryView::Describe(engine::Type<ProductCategoryView>& type)
{
    type.Base<Component>();
    type.Field("title", &ProductCategoryView::title);
    type.Field("grid", &ProductCategoryView::grid);
    type.Field("cell", &ProductCategoryView::cell);
    type.Field("exchangeIcon", &ProductCategoryView::exchangeIcon);
    type.Field("price", &ProductCategoryView::price);
    type.Field("remainText", &ProductCategoryView::remainText);
    type.Field("plusOne", &ProductCategoryView::plusOne);
    type.Field("exchangeBtn", &ProductCategoryView::exchangeBtn);
}

void ProductCategoryView::InitView(const StoreProductCategory& value, bool home, engine::Action action)
{
    category = &value;
    isHome = home;
    bought = std::move(action);
    plusOneY = engine::RectTransform::Of(&plusOne->GetObject())->AnchoredPosition().y;
    plusOne->SetAlpha(0);
    exchangeBtn->onClick.Add({ this, &ProductCategoryView::ExchangeBtnClick });
    title->SetKey(category->name_il);
    exchangeIcon->SetSprite(category->singleSpriteItem);
    EventMgr::Instance().AddListener<EventPropNumChange>({ this, [this](const auto&) { ShowCount(); } });
}

void ProductCategoryView::ShowRefresh()
{
    price->Show(category->propsType);
    ShowProducts();
    ShowCount();
}

void ProductCategoryView::ShowCount()
{
    engine::LocalizedLabel::Write(remainText, [prop = category->propsType] {
        const std::string count = std::to_string(PlayerDataMgr::Instance().GetItemCount(prop));
        return Line({ ILUtil::Translate("iap/remaining"), ":", " ", count });
    });
}

/// Anew each time: the store may have told its prices only now.
void ProductCategoryView::ShowProducts()
{
    int place = 0;
    for (const std::string& name : category->product_id) {
        const IAPProduct* product = IAPConfig::Instance()->GetProductByName(name);
        if (!product) {
            continue;
        }
        const engine::Ref<engine::Object> object =
            place < grid->ChildCount() ? grid->Child(place) : engine::Instantiate(cell, grid);
        object->GetComponent<ProductItem>()->InitProductPanel(
            *product, { this, &ProductCategoryView::OnBuySuccessCallback });
        ++place;
    }
}

void ProductCategoryView::OnBuySuccessCallback()
{
    ShowRefresh();
    bought();
}

void ProductCategoryView::ExchangeBtnClick()
{
    if (!price->Buy()) {
        return;
    }
    const PropsType prop = category->propsType;
    PlayTextAddAnim();
    ShowRefresh();
    EventMgr::Instance().Raise(ExchangePropsEvent(prop));
    Analytics::PropGet(prop, isHome ? Analytics::PropSource::home_coin_trade : Analytics::PropSource::level_coin_trade,
        1, isHome ? LevelPlace() : LevelManager::Instance()->CurrentPlace());
}

void ProductCategoryView::PlayTextAddAnim()
{
    const engine::Ref<engine::RectTransform> rect = engine::RectTransform::Of(&plusOne->GetObject());
    engine::KillTweens(plusOne);
    engine::KillTweens(rect);
    plusOne->SetAlpha(1);
    rect->SetAnchoredPosition({ rect->AnchoredPosition().x, plusOneY });
    rect->SetLocalScale({ 1, 1, 1 });
    engine::Sequence()
        .Then(engine::MoveAnchoredY(rect, RiseTo, RiseSeconds))
        .With(engine::ScaleTo(rect, 1.2f, GrowSeconds))
        .Then(engine::FadeTo(plusOne, 0, FadeSeconds));
}

} // namespace vistoro
