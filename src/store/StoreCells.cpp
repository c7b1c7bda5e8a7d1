#include "store/StoreCells.h"

#include "content/GameAssetMgr.h"
#include "core/CoreEvents.h"
#include "core/EventMgr.h"
#include "data/PlayerDataMgr.h"
#include "engine/text/Label.h"
#include "engine/types/Format.h"
#include "engine/types/Type.h"
#include "engine/ui/Image.h"
#include "level/LevelManager.h"
#include "services/Analytics.h"
#include "services/TalvoSDKService.h"
#include "store/ADExtension.h"
#include "store/CoinPrice.h"
#include "store/IAPConfig.h"
#include "store/RewardFilm.h"

namespace vistoro {

namespace {

void ShowIcon(const engine::Ref<engine::Image>& icon, PropsType prop)
{
    GameAssetMgr::GetPropsSprite(
        prop, { icon.Get(), [icon](const engine::Ref<engine::Sprite>& sprite) { icon->SetSprite(sprite); } });
}

} // namespace

// For money.

void ProductItem::Describe(engine::Type<ProductItem>& type)
{
    type.Base<Component>();
    type.Field("icon", &ProductItem::icon);
    type.Field("countText", &ProductItem::countText);
    type.Field("priceText", &ProductItem::priceText);
    type.Operation("BuyProductBtnOnClick", &ProductItem::BuyProductBtnOnClick);
}

void ProductItem::InitProductPanel(const IAPProduct& value, engine::Action action)
{
    product = &value;
    bought = std::move(action);
    icon->SetSprite(product->itemIcon);
    countText->SetText(engine::Format("x{}", product->bonus.front().num));
    ShowPrice();
}

void ProductItem::OnCreate()
{
    EventMgr::Instance().AddListener<EventSubscriptionRead>({ this, &ProductItem::OnStoreReady });
}

void ProductItem::ShowPrice()
{
    if (product) {
        priceText->SetText(TalvoSDKService::GetProductPriceString(product->name));
    }
}

bool ProductItem::Shows(const std::string& productName) const
{
    return GetObject().IsActive() && product && product->name == productName;
}

void ProductItem::BuyProductBtnOnClick()
{
    if (product) {
        TalvoSDKService::Instance().BuyProduct(product->name, { this, &ProductItem::OnBuySuccess });
    }
}

void ProductItem::OnBuySuccess(const std::string&)
{
    const BonusItem& bonus = product->bonus.front();
    const bool isInLevel = LevelManager::LoadType() == LevelManager::ELoadType::Loaded;
    if (isInLevel && bonus.id == PropsType::Magnifier) {
        EventMgr::Instance().Raise(EventLevelCollectMagnifiers(bonus.num));
    }
    Analytics::PropGet(bonus.id, isInLevel ? Analytics::PropSource::level_store : Analytics::PropSource::home_store,
        bonus.num, isInLevel ? LevelManager::Instance()->CurrentPlace() : LevelPlace(), product->GetProductID());
    bought();
}

// For coins.

void CoinProductItem::Describe(engine::Type<CoinProductItem>& type)
{
    type.Base<Component>();
    type.Field("icon", &CoinProductItem::icon);
    type.Field("price", &CoinProductItem::price);
    type.Operation("OnCoinBuyBtnClick", &CoinProductItem::OnCoinBuyBtnClick);
}

void CoinProductItem::InitItem(PropsType prop, engine::Action action)
{
    bought = std::move(action);
    price->Show(prop);
    ShowIcon(icon, prop);
}

void CoinProductItem::OnCoinBuyBtnClick()
{
    if (price->Buy()) {
        bought();
    }
}

// For a film.

void FreeProductItem::Describe(engine::Type<FreeProductItem>& type)
{
    type.Base<Component>();
    type.Field("icon", &FreeProductItem::icon);
    type.Operation("ShowAD", &FreeProductItem::ShowAD);
}

void FreeProductItem::InitItem(PropsType value, std::string place, engine::Action action)
{
    prop = value;
    category = std::move(place);
    seen = std::move(action);
    ShowIcon(icon, prop);
    GetObject().SetActive(ADExtension::ServesFilms());
}

void FreeProductItem::ShowAD()
{
    Analytics::PropRadsClk(prop, LevelManager::Instance()->CurrentPlace());
    const auto give = [prop = prop, seen = seen] { // no `this`: the window may be gone by the end of the film
        PlayerDataMgr::Instance().GetBonus(
            BonusItem(prop, 1), PlayerDataMgr::GetItemType::reward_get, "exchange", true);
        seen();
    };
    RewardFilm::Show(category, give);
}

} // namespace vistoro
