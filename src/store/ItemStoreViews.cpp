#include "store/ItemStoreViews.h"

#include "core/CoreEvents.h"
#include "core/EventMgr.h"
#include "core/GameLog.h"
#include "core/ILUtil.h"
#include "core/ViewAttribute.h"
#include "core/ViewMgr.h"
#include "data/GameConfig.h"
#include "data/NativeDataManager.h"
#include "data/PlayerDataMgr.h"
#include "data/PlayerIAPPayData.h"
#include "engine/storage/Preferences.h"
#include "engine/text/Label.h"
#include "engine/text/LocalizedLabel.h"
#include "engine/types/Type.h"
#include "engine/ui/ScrollView.h"
#include "level/LevelManager.h"
#include "services/Analytics.h"
#include "services/TalvoSDKService.h"
#include "store/GigBagOffer.h"
#include "store/IAPConfig.h"
#include "store/ILConsts.h"
#include "store/ItemStoreConfig.h"
#include "store/ItemStoreViewUtil.h"
#include "store/LevelStoreView.h"
#include "store/StoreCells.h"
#include "store/SubscriptionView.h"
#include "widgets/CoinLabelView.h"

#include <algorithm>

namespace vistoro {

using engine::Preferences;

namespace {

struct PropTexts {
    PropsType prop;
    const char *title, *description;
    const char* products; ///< how their names begin
    const char* lastChoice; ///< preference of the row
};
constexpr PropTexts Texts[] = {
    { PropsType::Magnifier, "iap/magnifier", "iap/item_store_desc", "iapc_hint_", "_lastBuyHintItemName" },
    { PropsType::Hourglasses, "hourglasses", "hourglasses_desc", "iapc_hourglasses_", "_lastBuyHourglassItemName" },
    { PropsType::Battery, "prop_name", "prop_ins2", "iapc_battery_", "_lastBuyBatteryItemName" },
    { PropsType::Compass, "compass_name", "compass_ins_buy", "iapc_compass_", "_lastBuyCompassItemName" },
};

const PropTexts& TextsOf(PropsType prop)
{
    const auto* const found = std::ranges::find(Texts, prop, &PropTexts::prop);
    return found == std::end(Texts) ? Texts[0] : *found;
}

std::shared_ptr<ItemStoreConfig> Config()
{
    return GameConfig::GetConfig<ItemStoreConfig>();
}

/// Who has paid enough lately sees larger packs.
const std::vector<std::string>& ProductsFor(PropsType prop)
{
    const ItemStoreConfig& config = *Config();
    const bool isPayer = NativeDataManager::GetNativeData<PlayerIAPPayData>()->GetPayAmountInPeriodTime(config.duration)
        >= config.payer_consumption;
    switch (prop) {
    case PropsType::Hourglasses:
        return isPayer ? config.payer_hourglasses : config.hourglasses;
    case PropsType::Battery:
        return isPayer ? config.payer_battery : config.battery;
    case PropsType::Compass:
        return isPayer ? config.plyer_compassList : config.compassList;
    default:
        return isPayer ? config.payer_hints : config.hints;
    }
}

void ReportPacks(PropsType prop, const std::vector<std::string>& names)
{
    const bool hasLargest = std::ranges::any_of(names, [](const auto& name) { return name.ends_with("_1999"); });
    Analytics::ItemStorePopupImg(prop, hasLargest);
}

} // namespace

void ItemStoreView::Describe(engine::Type<ItemStoreView>& type)
{
    type.Base<ViewBase>();
    type.Field("title", &ItemStoreView::title);
    type.Field("description", &ItemStoreView::description);
    type.Field("products", &ItemStoreView::products);
    type.Field("film", &ItemStoreView::film);
    type.Field("coins", &ItemStoreView::coins);
    type.Field("giftPack", &ItemStoreView::giftPack);
    type.Field("coinLabel", &ItemStoreView::coinLabel);
}

void ItemStoreView::OnInitView()
{
    if (coinLabel) {
        coinLabel->InitCoinLabel({}, false);
    }
}

void ItemStoreView::OnShow(const ViewDatas& datas)
{
    prop = datas.Get<PropsType>(0, PropsType::Magnifier);
    closed = datas.Get<engine::Action>(1);
    propsBefore = PlayerDataMgr::Instance().GetItemCount(prop);
    title->SetKey(TextsOf(prop).title);
    description->SetKey(TextsOf(prop).description);
    ItemStoreViewUtil::InitIAPCategory(prop);
    if (giftPack) {
        giftPack->Show({ this, &ViewBase::CloseSelf });
    }
    Refresh();
}

void ItemStoreView::OnUpdate()
{
    if (IsActived() && PlayerDataMgr::Instance().GetItemCount(prop) > propsBefore) {
        CloseSelf();
    }
}

void ItemStoreView::OnClose()
{
    TakeClosed()();
}

void ItemStoreView::RefreshSingles()
{
    film->InitItem(prop, ItemStoreViewUtil::GetADCategory(prop),
        { this, [this] { OnReceived(Analytics::PropSource::rads, FilmChoice); } });
    coins->InitItem(prop, { this, [this] { OnReceived(Analytics::PropSource::item_coin_trade, CoinChoice); } });
}

void ItemStoreView::ShowProducts(const std::vector<std::string>& names)
{
    auto cell = products.begin();
    for (const std::string& name : names) {
        const IAPProduct* product = IAPConfig::Instance()->GetProductByName(name);
        if (product && product->type == Talvo::ProductType::Consumable && cell != products.end()) {
            (*cell)->GetObject().SetActive(true);
            (*cell++)->InitProductPanel(*product, { this, [this, name] { OnBought(name); } });
        }
    }
    for (; cell != products.end(); ++cell) {
        (*cell)->GetObject().SetActive(false);
    }
}

void ItemStoreView::OnBought(const std::string& product)
{
    OnTaken(product);
    TalvoSDKService::IAPBuySuccessTip();
    CloseSelf();
}

void ItemStoreView::OnReceived(Analytics::PropSource source, const std::string& choice)
{
    if (prop == PropsType::Magnifier) {
        EventMgr::Instance().Raise(EventLevelCollectMagnifiers());
    }
    Analytics::PropGet(prop, source, 1, LevelManager::Instance()->CurrentPlace());
    OnTaken(choice);
    CloseSelf();
}

// Three packs.

void ItemStoreView1::Describe(engine::Type<ItemStoreView1>& type)
{
    type.Base<ItemStoreView>();
    type.Attribute(ViewAttribute("Views/ItemStoreView1"));
    type.Operation("Decline", &ItemStoreView1::Decline);
}

void ItemStoreView1::Refresh()
{
    const std::vector<std::string>& names = ProductsFor(prop);
    ShowProducts(names);
    Analytics::IAPImp();
    ReportPacks(prop, names);
}

void ItemStoreView1::Decline()
{
    const engine::Action back = TakeClosed();
    ViewMgr::Instance()->ShowView<ItemFreeStoreView>({ .data = ViewDatas::Of(prop, back), .failed = back });
    CloseSelf();
}

void ItemStoreView1::OnClose()
{
    Analytics::IAPClose();
    ItemStoreView::OnClose();
}

// A row.

void ItemStoreView2::Describe(engine::Type<ItemStoreView2>& type)
{
    type.Base<ItemStoreView>();
    type.Attribute(ViewAttribute("Views/ItemStoreView2"));
    type.Field("row", &ItemStoreView2::row);
    type.Field("offer", &ItemStoreView2::offer);
    type.Field("offerPrice", &ItemStoreView2::offerPrice);
    type.Operation("OpenOffer", &ItemStoreView2::OpenOffer);
}

void ItemStoreView2::OnInitView()
{
    ItemStoreView::OnInitView();
    EventMgr::Instance().AddListener<EventSubscriptionRead>({ this, [this](const auto&) { ShowOfferPrice(); } });
}

bool ItemStoreView2::HasOffer()
{
    const IAPProduct* product = IAPConfig::Instance()->GetProductByName(Config()->subscription);
    return product && product->type != Talvo::ProductType::Consumable && !TalvoSDKService::Instance().IsSubscribed()
        && !PlayerDataMgr::Instance().IsNoAD();
}

void ItemStoreView2::ShowOfferPrice()
{
    const std::string& name = Config()->subscription;
    const std::string price = TalvoSDKService::GetProductPriceString(name);
    const IAPProduct* product = IAPConfig::Instance()->GetProductByName(name);
    const bool isPaidAgain = product && product->type == Talvo::ProductType::Subscription;
    offerPrice->SetText(isPaidAgain ? ILConsts::GetSubscriptionTermsText(product->GetProductID(), price) : price);
}

std::vector<std::string> ItemStoreView2::Choices() const
{
    std::vector<std::string> choices;
    if (HasOffer()) {
        choices.push_back(Config()->subscription);
    }
    const std::vector<std::string>& packs = ProductsFor(prop);
    choices.insert(choices.end(), packs.begin(), packs.end());
    choices.insert(choices.end(), { FilmChoice, CoinChoice });
    if (Config()->is_order_by_last_select) {
        const auto last = std::ranges::find(choices, Preferences::GetText(TextsOf(prop).lastChoice));
        if (last != choices.end()) {
            std::rotate(choices.begin(), last, last + 1);
        }
    }
    return choices;
}

void ItemStoreView2::Refresh()
{
    const std::vector<std::string> choices = Choices();
    ShowProducts(choices);
    RefreshSingles();
    offer->SetActive(HasOffer());
    ShowOfferPrice();
    int place = 0;
    for (const std::string& choice : choices) {
        if (const engine::Ref<engine::Object> cell = CellOf(choice)) {
            cell->SetSiblingIndex(place++);
        }
    }
    row->SetHorizontalPosition(ILUtil::CurrentIsRTLLanguage() ? 1.0f : 0.0f); // where reading begins
    Analytics::IAPImp();
    ReportPacks(prop, choices);
}

engine::Ref<engine::Object> ItemStoreView2::CellOf(const std::string& choice) const
{
    if (choice == FilmChoice) {
        return &film->GetObject();
    }
    if (choice == CoinChoice) {
        return &coins->GetObject();
    }
    if (choice == Config()->subscription) {
        return offer;
    }
    const auto pack = std::ranges::find_if(products, [&](const auto& cell) { return cell->Shows(choice); });
    return pack == products.end() ? nullptr : &(*pack)->GetObject();
}

void ItemStoreView2::OnTaken(const std::string& choice)
{
    const char* key = TextsOf(prop).lastChoice;
    GameLog::Log(std::string("update ") + key + " value:" + choice);
    Preferences::SetText(key, choice);
}

void ItemStoreView2::OpenOffer()
{
    SubscriptionOffer::Open("popup", Config()->subscription, {}, TakeClosed());
    CloseSelf();
}

void ItemStoreView2::OnClose()
{
    Analytics::IAPClose();
    ItemStoreView::OnClose();
}

// All packs.

void ItemStoreView3::Describe(engine::Type<ItemStoreView3>& type)
{
    type.Base<ItemStoreView>();
    type.Attribute(ViewAttribute("Views/ItemStoreView3"));
    type.Operation("OpenMore", &ItemStoreView3::OpenMore);
}

void ItemStoreView3::OnInitView()
{
    ItemStoreView::OnInitView();
    for (const PropTexts& texts : Texts) {
        Preferences::Delete(texts.lastChoice);
    }
}

void ItemStoreView3::Refresh()
{
    std::vector<std::string> names;
    for (const char* tag : { "099", "499", "999", "1999" }) {
        names.push_back(std::string(TextsOf(prop).products) + tag);
    }
    ShowProducts(names);
    RefreshSingles();
}

void ItemStoreView3::OpenMore()
{
    // This window slides out in front of the other store, or a second tap would buy something there.
    ViewMgr::Instance()->ShowView<LevelStoreView>(
        { .opened = { this, [this](const auto&) { GetObject().MoveToFront(); } }, .closed = TakeClosed() });
    CloseSelf();
}

// For nothing, or for coins.

void ItemFreeStoreView::Describe(engine::Type<ItemFreeStoreView>& type)
{
    type.Base<ItemStoreView>();
    type.Attribute(ViewAttribute("Views/ItemFreeStoreView"));
}

void ItemFreeStoreView::Refresh()
{
    RefreshSingles();
    if (prop == PropsType::Compass) {
        film->GetObject().SetActive(false); // films bring no compass
    }
}

} // namespace vistoro
