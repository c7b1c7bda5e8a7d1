#include "store/GigBagOffer.h"

#include "content/GameAssetMgr.h"
#include "core/CoreEvents.h"
#include "core/CoroutineTools.h"
#include "core/EventMgr.h"
#include "core/ILUtil.h"
#include "core/TimeUtil.h"
#include "core/ViewMgr.h"
#include "engine/scene/Template.h"
#include "engine/text/DateText.h"
#include "engine/text/Label.h"
#include "engine/types/Format.h"
#include "engine/types/Type.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "level/QueueTaskManager.h"
#include "services/FirebaseUtil.h"
#include "store/GigBagManager.h"
#include "widgets/ItemGetEffectView.h"

namespace vistoro {

namespace {

/// Shows the offer on its object for as long as there is a bag.
void ShowWhileOffered(const engine::Ref<GigBagOffer>& offer, EventKinds::EGifType place, engine::Action bought)
{
    engine::Object& cell = offer->GetObject();
    cell.SetActive(GigBagManager::Instance().IsShowBag());
    if (cell.IsActive()) {
        offer->Show(place, std::move(bought), { offer.Get(), [&cell] { cell.SetActive(false); } });
    }
}

} // namespace

void GigBagOffer::Describe(engine::Type<GigBagOffer>& type)
{
    type.Base<Component>();
    type.Field("bagItemFather", &GigBagOffer::bagItemFather);
    type.Field("orBagItem", &GigBagOffer::orBagItem);
    type.Field("buyButton", &GigBagOffer::buyButton);
    type.Field("buyMoney", &GigBagOffer::buyMoney);
    type.Field("buyDiscountMoney", &GigBagOffer::buyDiscountMoney);
    type.Field("off", &GigBagOffer::off);
    type.Field("offText", &GigBagOffer::offText);
    type.Field("timeText", &GigBagOffer::timeText);
    type.Operation("Buy", &GigBagOffer::Buy);
}

void GigBagOffer::OnEnable()
{
    EventMgr::Instance().AddListener<GigBuyEvent>({ this, &GigBagOffer::OnGigBuy });
    EventMgr::Instance().AddListener<EventSubscriptionRead>({ this, &GigBagOffer::OnStoreReady });
    FirebaseUtil::OnFetchRemoteSuccess().Add({ this, &GigBagOffer::Refresh });
    CoroutineTools::Instance()->AddPerSecondUpdateFunction({ this, &GigBagOffer::EverySecond });
}

void GigBagOffer::OnDisable()
{
    EventMgr::Instance().RemoveListener<GigBuyEvent>({ this, &GigBagOffer::OnGigBuy });
    EventMgr::Instance().RemoveListener<EventSubscriptionRead>({ this, &GigBagOffer::OnStoreReady });
    FirebaseUtil::OnFetchRemoteSuccess().Remove({ this, &GigBagOffer::Refresh });
    CoroutineTools::Instance()->RemovePerSecondUpdateFunction({ this, &GigBagOffer::EverySecond });
}

void GigBagOffer::Show(EventKinds::EGifType source, engine::Action onBought, engine::Action onOver)
{
    place = source;
    bought = std::move(onBought);
    over = std::move(onOver);
    Refresh();
}

void GigBagOffer::Refresh()
{
    const GigBagManager::GigBag bag = GigBagManager::GetCurrentGigBag();
    content = bag.Content();
    ShowContent();
    ShowPrices();
    const int saved = 100 - bag.GetDiscounts();
    offText->SetText(engine::Format("-{}%", saved));
    off->SetActive(saved > 0);
    buyDiscountMoney->GetObject().SetActive(saved > 0);
    EverySecond();
}

void GigBagOffer::ShowPrices()
{
    buyMoney->SetText(GigBagManager::GetCurrentBigMoney());
    buyDiscountMoney->SetText(GigBagManager::GetCurrentDiscountBigMoney());
}

void GigBagOffer::ShowContent()
{
    int place = 0;
    for (const BonusItem& item : content) {
        const engine::Ref<engine::Object> entry = place < bagItemFather->ChildCount()
            ? bagItemFather->Child(place)
            : engine::Instantiate(orBagItem, bagItemFather);
        entry->SetActive(true);
        const auto icon = entry->FindComponent<engine::Image>();
        GameAssetMgr::GetPropsSprite(
            item.id, { icon.Get(), [icon](const engine::Ref<engine::Sprite>& sprite) { icon->SetSprite(sprite); } });
        entry->FindComponent<engine::Label>()->SetText(engine::Format("x{}", item.num));
        ++place;
    }
    for (; place < bagItemFather->ChildCount(); ++place) {
        bagItemFather->Child(place)->SetActive(false);
    }
}

void GigBagOffer::EverySecond()
{
    const bool isOffered = GigBagManager::Instance().IsShowBag();
    buyButton->SetInteractable(isOffered);
    if (!isOffered) {
        timeText->SetText(ILUtil::Translate("package_finished"));
        over();
        return;
    }
    timeText->SetText(TimeLeft());
}

std::string GigBagOffer::TimeLeft()
{
    constexpr int Day = TimeUtil::DAY_TO_SECOND, Hour = TimeUtil::HOUR_TO_SECOND;
    const auto seconds = static_cast<int>(GigBagManager::GetCurrentBigTime());
    return seconds > Day ? engine::DurationText(seconds / Day, seconds % Day / Hour) : TimeUtil::Countdown(seconds);
}

void GigBagOffer::Buy()
{
    GigBagManager::BuyGig({ this, &GigBagOffer::OnBought }, place);
}

void GigBagOffer::OnBought()
{
    std::vector<ItemGetEffectView::AnimationItem> props;
    for (const BonusItem& item : content) {
        props.push_back({ item.id, item.num });
    }
    const auto popupsWait = std::make_shared<QueueLock>(QueueTaskScenesType::Normal); // until all have landed
    ViewMgr::Instance()->ShowView<ItemGetEffectView>(
        { .opened = [props](const engine::Ref<ItemGetEffectView>& view) { view->SetData(props); },
            .closed = [popupsWait] {} });
    bought();
}

// In the stores.

void BigProductsView::Describe(engine::Type<BigProductsView>& type)
{
    type.Base<Component>();
    type.Field("offer", &BigProductsView::offer);
}

void BigProductsView::ShowRefresh(bool isHome, engine::Action bought)
{
    ShowWhileOffered(
        offer, isHome ? EventKinds::EGifType::home_store : EventKinds::EGifType::level_store, std::move(bought));
}

void ItemStoreGiftPackView::Describe(engine::Type<ItemStoreGiftPackView>& type)
{
    type.Base<Component>();
    type.Field("offer", &ItemStoreGiftPackView::offer);
}

void ItemStoreGiftPackView::Show(engine::Action bought)
{
    ShowWhileOffered(offer, EventKinds::EGifType::level_store, std::move(bought));
    if (offer->GetObject().IsActive()) { // analytics know it as a screen of its own
        EventMgr::Instance().Raise(ScreenChange("item_store_giftpack_view", "ItemStoreGiftPackView"));
    }
}

} // namespace vistoro
