#include "store/SubscriptionView.h"

#include "core/CoreEvents.h"
#include "core/EventMgr.h"
#include "core/ILUtil.h"
#include "core/ViewAttribute.h"
#include "core/ViewMgr.h"
#include "data/GameConfig.h"
#include "data/PlayerDataMgr.h"
#include "data/SubscriptionShowStyleConfig.h"
#include "engine/app/Clock.h"
#include "engine/device/Browser.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "engine/ui/Image.h"
#include "sdk/TalvoSDK.h"
#include "sdk/TalvoSettings.h"
#include "services/Analytics.h"
#include "services/FirebaseUtil.h"
#include "services/IAPDefine.h"
#include "services/TalvoSDKService.h"
#include "store/IAPConfig.h"
#include "store/ILConsts.h"
#include "store/NoAdsName.h"
#include "store/StoreDoor.h"
#include "store/SubscriptionConfig.h"
#include "store/SubscriptionRewards.h"

namespace vistoro {

namespace {

constexpr double DoubleClickSeconds = 0.3;
constexpr int MonthGift = 10; // of each prop

/// The benefits, in the order of their rows.
enum Row { NoAds, Coins, CheaperProps, Energy, GiftHints, GiftHourglasses, FreeTrial };

/// The store has the last word: whoever has had the free days on another device pays at once.
bool HasFreeTrial(const std::string& id)
{
    const auto product = Talvo::TalvoSDK::GetProductInfoById(id);
    const bool isGiven = product && product->HasFreeTrial && !PlayerDataMgr::Instance().HasTryFreeTrial();
    return isGiven && IAPDefine::IsYearSubscriptionProduct(id);
}

bool BringsMonthGift(const std::string& id)
{
    return IAPDefine::IsMonthSubscriptionProduct(id) && !PlayerDataMgr::Instance().playerData->HasGetMonthSubReward;
}

} // namespace

// A product.

void SubscriptionProductItem::Describe(engine::Type<SubscriptionProductItem>& type)
{
    type.Base<Component>();
    type.Field("background", &SubscriptionProductItem::background);
    type.Field("selectedSprite", &SubscriptionProductItem::selectedSprite);
    type.Field("selectionMark", &SubscriptionProductItem::selectionMark);
    type.Field("popularMark", &SubscriptionProductItem::popularMark);
    type.Field("priceText", &SubscriptionProductItem::priceText);
    type.Operation("OnProductClick", &SubscriptionProductItem::OnProductClick);
}

void SubscriptionProductItem::Init(const IAPProduct& value, Chosen chosen, Chosen chosenTwice)
{
    product = &value;
    click = std::move(chosen);
    doubleClick = std::move(chosenTwice);
    popularMark->SetActive(IAPDefine::IsMonthSubscriptionProduct(product->GetProductID()));
}

void SubscriptionProductItem::RefreshItemText()
{
    priceText->SetText(TalvoSDKService::GetProductPriceString(product->name));
}

void SubscriptionProductItem::Select(bool isSelected)
{
    selectionMark->SetActive(isSelected);
    background->SetOverrideSprite(isSelected ? selectedSprite : engine::Ref<engine::Sprite>());
}

void SubscriptionProductItem::OnProductClick()
{
    const double now = engine::Clock::Time();
    const bool isSecond = lastClick >= 0 && now - lastClick < DoubleClickSeconds;
    lastClick = now;
    (isSecond ? doubleClick : click)(this);
}

// The offer.

void SubscriptionOffer::Describe(engine::Type<SubscriptionOffer>& type)
{
    type.Base<ViewBase>();
    type.Field("items", &SubscriptionOffer::items);
    type.Field("rows", &SubscriptionOffer::rows);
    type.Field("noAdsPicture", &SubscriptionOffer::noAdsPicture);
    type.Field("links", &SubscriptionOffer::links);
    type.Field("buyText", &SubscriptionOffer::buyText);
    type.Field("termsText", &SubscriptionOffer::termsText);
    type.Field("bonusText", &SubscriptionOffer::bonusText);
    type.Field("bonusTipText", &SubscriptionOffer::bonusTipText);
    type.Field("fullPriceText", &SubscriptionOffer::fullPriceText);
    type.Field("subscriberPriceText", &SubscriptionOffer::subscriberPriceText);
    type.Field("giftTexts", &SubscriptionOffer::giftTexts);
    type.Field("weekPriceText", &SubscriptionOffer::weekPriceText);
    type.Field("freeTrialText", &SubscriptionOffer::freeTrialText);
    type.Operation("Buy", &SubscriptionOffer::Buy);
    type.Operation("OpenPolicy", &SubscriptionOffer::OpenPolicy);
    type.Operation("OpenTerms", &SubscriptionOffer::OpenTerms);
}

void SubscriptionPopView::Describe(engine::Type<SubscriptionPopView>& type)
{
    type.Base<SubscriptionOffer>();
    type.Attribute(ViewAttribute("Views/SubscriptionPopView"));
}

void SubscriptionView::Describe(engine::Type<SubscriptionView>& type)
{
    type.Base<SubscriptionOffer>();
    type.Attribute(ViewAttribute("Views/SubscriptionView"));
}

const engine::TypeInfo& SubscriptionOffer::Layout()
{
    return SubscriptionShowStyleConfig::IsShowSubscriptionPopView() ? engine::TypeOf<SubscriptionPopView>()
                                                                    : engine::TypeOf<SubscriptionView>();
}

void SubscriptionOffer::Open(
    const std::string& category, const std::string& product, engine::Action bought, engine::Action closed)
{
    if (StoreDoor::IsNoAdsPending()) {
        TalvoSDKService::IAPBuyPendingTip();
        closed();
        return;
    }
    ViewMgr::Instance()->ShowView(
        Layout(), { .data = ViewDatas::Of(category, product, std::move(bought)), .closed = std::move(closed) });
}

void SubscriptionOffer::OnShow(const ViewDatas& datas)
{
    noBanner.emplace(); // it would cover the links
    EventMgr::Instance().AddListener<EventChangeLanguage>({ this, &SubscriptionOffer::OnChangeLanguage });
    EventMgr::Instance().AddListener<EventSubscriptionRead>({ this, &SubscriptionOffer::OnStoreReady });
    FirebaseUtil::OnFetchRemoteSuccess().Add({ this, &SubscriptionOffer::Refresh }); // may change the benefits
    category = datas.Get<std::string>(0);
    bought = datas.Get<engine::Action>(2);
    const std::string ids[] = { IAPDefine::GetWeekSubscriptionID(), IAPDefine::GetMonthSubscriptionID(),
        IAPDefine::GetYearSubscriptionID(), IAPDefine::GetRemoveADID() };
    for (std::size_t i = 0; i < items.size(); ++i) {
        items[i]->Init(*IAPConfig::Instance()->GetProductByID(ids[i]), { this, &SubscriptionOffer::Select },
            { this, [this](const Item& item) {
                 Select(item);
                 Buy();
             } });
    }
    SelectFirst(datas.Get<std::string>(1));
    Analytics::IAPImp();
}

/// An unknown product makes it the month.
void SubscriptionOffer::SelectFirst(const std::string& productName)
{
    const char* const names[] = { "week", "month", "year", "no_ad" };
    std::size_t first = 1;
    for (std::size_t i = 0; i < items.size(); ++i) {
        if (items[i]->Product().name == productName) {
            first = i;
        }
    }
    Select(items[first]);
    Analytics::IAPSubscriptionImp(category, names[first]);
}

void SubscriptionOffer::Select(const Item& item)
{
    selected = item;
    for (const Item& other : items) {
        other->Select(other == item);
    }
    Refresh();
}

void SubscriptionOffer::Refresh()
{
    for (const Item& item : items) {
        item->RefreshItemText();
    }
    const std::string& id = selected->Product().GetProductID();
    RefreshRows(id);
    RefreshTexts(id);
    FollowReadingDirection();
}

void SubscriptionOffer::RefreshRows(const std::string& id)
{
    const bool isSubscription = !IAPDefine::IsRemoveADProduct(id);
    noAdsPicture->SetActive(!isSubscription);
    for (const Row row : { NoAds, Coins, CheaperProps, Energy }) {
        rows[row]->GetObject().SetActive(isSubscription);
    }
    for (const Row row : { GiftHints, GiftHourglasses }) {
        rows[row]->GetObject().SetActive(BringsMonthGift(id));
    }
    const auto config = GameConfig::GetConfig<SubscriptionConfig>();
    rows[Coins]->GetObject().SetActive(isSubscription && config->daily_bonus > 0);
    rows[CheaperProps]->GetObject().SetActive(isSubscription && config->discount < 100);
    rows[FreeTrial]->GetObject().SetActive(HasFreeTrial(id));
    links->SetActive(isSubscription);
    if (weekPriceText) {
        weekPriceText->GetObject().SetActive(isSubscription);
    }
    if (freeTrialText) {
        freeTrialText->SetActive(HasFreeTrial(IAPDefine::GetYearSubscriptionID()));
    }
}

void SubscriptionOffer::RefreshTexts(const std::string& id)
{
    const std::string& name = selected->Product().name;
    if (IAPDefine::IsRemoveADProduct(id)) {
        termsText->SetText(ILUtil::Translate(NoAdsName::ExplanationKey()));
        buyText->SetText(TalvoSDKService::GetProductPriceString(name));
        return;
    }
    bonusText->SetText(ILConsts::GetSubsBonusCoinText());
    bonusTipText->SetText(ILConsts::GetBonusCoinSaveText(id));
    fullPriceText->SetText("100");
    subscriberPriceText->SetText(ILConsts::GetRedeemedText(GameConfig::GetConfig<SubscriptionConfig>()->discount));
    for (const auto& text : giftTexts) {
        text->SetText(ILConsts::GetMonthRewardDesc(MonthGift, false));
    }
    termsText->SetText(ILConsts::GetSubscriptionPurchaseDescText(id));
    buyText->SetText(ILUtil::Translate(HasFreeTrial(id) ? "iap/free_trial_3d" : "iap/subscribe"));
    if (weekPriceText) {
        weekPriceText->SetText(ILConsts::GetSubscriptionProductDescText(id, name));
    }
}

/// Rows begin where reading does.
void SubscriptionOffer::FollowReadingDirection()
{
    const bool isRightToLeft = ILUtil::CurrentIsRTLLanguage();
    if (std::exchange(isMirrored, isRightToLeft) == isRightToLeft) {
        return;
    }
    for (const auto& row : rows) {
        row->Mirror(engine::Axis::Horizontal, true, true);
        for (const auto& text : row->GetObject().FindComponents<engine::Label>(true)) {
            if (text->Alignment() != engine::TextAlignment::Center) {
                text->SetAlignment(isRightToLeft ? engine::TextAlignment::Right : engine::TextAlignment::Left);
            }
        }
    }
}

void SubscriptionOffer::OpenPolicy()
{
    engine::Browser::Open(Talvo::TalvoSettings::Instance().PriacyUrl);
}

void SubscriptionOffer::OpenTerms()
{
    engine::Browser::Open(Talvo::TalvoSettings::Instance().TermsUrl);
}

// Buying.

void SubscriptionOffer::Buy()
{
    TalvoSDKService::Instance().BuyProduct(selected->Product().name, { this, &SubscriptionOffer::OnBought });
}

/// Sold elsewhere, the offer closes at once. Sold here, it closes after its rewards.
void SubscriptionOffer::OnUpdate()
{
    if (IsActived() && !isSoldHere && StoreDoor::IsNoAdsSold()) {
        CloseSelf();
    }
}

void SubscriptionOffer::OnBought(const std::string& productName)
{
    isSoldHere = true;
    TalvoSDKService::IAPBuySuccessTip();
    const std::string id = IAPConfig::Instance()->GetProductByName(productName)->GetProductID();
    if (IAPDefine::IsRemoveADProduct(id)) {
        Finish();
        return;
    }
    if (GameConfig::GetConfig<SubscriptionConfig>()->daily_bonus == 0) {
        OnCoinsTaken();
        return;
    }
    ViewMgr::Instance()->ShowView<SubscriptionCoinPopupView>({ .closed = { this, &SubscriptionOffer::OnCoinsTaken } });
}

void SubscriptionOffer::OnCoinsTaken()
{
    if (SubscriptionMonthReward::IsReady()) {
        ViewMgr::Instance()->ShowView<SubscriptionMonthReward>({ .closed = { this, &SubscriptionOffer::Finish } });
    } else {
        Finish();
    }
}

void SubscriptionOffer::Finish()
{
    CloseSelf();
    bought();
}

void SubscriptionOffer::OnClose()
{
    Analytics::IAPSubscriptionClose(category);
    Analytics::IAPClose();
}

} // namespace vistoro
