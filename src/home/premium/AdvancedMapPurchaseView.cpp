#include "home/premium/AdvancedMapPurchaseView.h"

#include "core/CoreEvents.h"
#include "core/CoroutineTools.h"
#include "core/EventMgr.h"
#include "core/ILUtil.h"
#include "core/NetworkUtil.h"
#include "core/TimeUtil.h"
#include "core/TipView.h"
#include "core/ViewAttribute.h"
#include "core/ViewMgr.h"
#include "data/AdvancedMapRemoteConfig.h"
#include "data/FireStorePlayerData.h"
#include "data/GameConfig.h"
#include "data/MainMapListViewManager.h"
#include "data/PlayerDataMgr.h"
#include "engine/app/Clock.h"
#include "engine/input/Touches.h"
#include "engine/storage/Preferences.h"
#include "engine/text/DateText.h"
#include "engine/text/Label.h"
#include "engine/types/Format.h"
#include "engine/types/Type.h"
#include "engine/ui/Button.h"
#include "engine/ui/RawImage.h"
#include "home/BackgroundView.h"
#include "home/maps/MapName.h"
#include "home/maps/MapPicture.h"
#include "home/premium/AdvancedMapUnlockView.h"
#include "modes/MainLevel.h"
#include "sdk/TalvoSDK.h"
#include "sdk/TalvoSettings.h"
#include "services/Analytics.h"
#include "services/TalvoSDKService.h"
#include "store/SubscriptionConfig.h"

#include <algorithm>
#include <cmath>

namespace vistoro {

namespace {

const AdvancedMapRemoteConfig& Config()
{
    return *GameConfig::GetConfig<AdvancedMapRemoteConfig>();
}

int SecondsUntil(const engine::DateTime& time)
{
    return static_cast<int>(std::floor(time.SecondsSince(engine::Calendar::Now())));
}

/// "2d 5h 9m", and on the last day "05:09:03".
std::string TimeLeft(int seconds)
{
    constexpr int Day = TimeUtil::DAY_TO_SECOND, Hour = TimeUtil::HOUR_TO_SECOND, Minute = TimeUtil::MIN_TO_SECOND;
    return seconds > Day ? engine::DurationText(seconds / Day, seconds % Day / Hour, seconds % Hour / Minute)
                         : TimeUtil::Countdown(seconds);
}

} // namespace

void AdvancedMapPurchaseView::Describe(engine::Type<AdvancedMapPurchaseView>& type)
{
    using View = AdvancedMapPurchaseView;
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/AdvancedMap/AdvancedMapPurchaseView"));
    type.Field("purchaseButton", &View::purchaseButton);
    type.Field("purchaseText", &View::purchaseText);
    type.Field("titleText", &View::titleText);
    type.Field("mainImage", &View::mainImage);
    type.Field("background", &View::background);
    type.Field("or", &View::or_);
    type.Field("coinTexts", &View::coinTexts);
    type.Field("discountMarks", &View::discountMarks);
    type.Field("noDiscountMark", &View::noDiscountMark);
    type.Field("fullCoinText", &View::fullCoinText);
    type.Field("discountText", &View::discountText);
    type.Field("discountRateText", &View::discountRateText);
    type.Field("timeText", &View::timeText);
    type.Operation("OnPurchaseButtonClick", &View::OnPurchaseButtonClick);
    type.Operation("OnCoinPurchaseButtonClick", &View::OnCoinPurchaseButtonClick);
}

int AdvancedMapPurchaseView::PriceOf(const MapProductCoin& price)
{
    const bool isSubscriber = TalvoSDKService::Instance().IsSubscribed();
    const std::int64_t percent = isSubscriber ? GameConfig::GetConfig<SubscriptionConfig>()->discount : 100;
    return static_cast<int>(price.Cost() * percent / 100);
}

void AdvancedMapPurchaseView::OnInitView()
{
    defaultHeight = background->SizeDelta().y;
}

void AdvancedMapPurchaseView::SetData(const std::string& map, const std::shared_ptr<MainLevel>& level)
{
    mapId = map;
    mainLevel = level;
    ShowMapName(titleText, mapId);
    ShowMapPicture(mainImage, level->finditMapAsset);
    RefreshUi();
    SwallowFirstTaps(WhileTapping); // or a second tap on the map's card buys it for coins
    EventMgr::Instance().AddListener<EventSubscriptionRead>({ this, &AdvancedMapPurchaseView::OnStoreReady });
    TalvoSDKService::SetIAPCategory(TalvoSDKService::PremiumMapCategory + mapId);
    Analytics::IAPImp();
}

bool AdvancedMapPurchaseView::IsPending(const std::string& map)
{
    // The map may have another price by now, which is another product.
    return std::ranges::any_of(Talvo::TalvoSettings::Instance().Products, [&](const Talvo::ProductSetting& product) {
        return Talvo::TalvoSDK::IsPurchasePending(product.ProductName, TalvoSDKService::PremiumMapCategory + map);
    });
}

bool AdvancedMapPurchaseView::IsSold() const
{
    return PlayerDataMgr::Instance().playerData->IsMapOwned(mapId) || IsPending(mapId);
}

void AdvancedMapPurchaseView::OnUpdate()
{
    if (IsActived() && IsSold()) {
        CloseSelf();
    }
}

void AdvancedMapPurchaseView::OnClose()
{
    Analytics::IAPClose();
    CoroutineTools::Instance()->RemovePerSecondUpdateFunction({ this, &AdvancedMapPurchaseView::UpdateTime });
}

void AdvancedMapPurchaseView::RefreshUi()
{
    product = Config().GetProductName(mapId);
    purchaseText->SetText(TalvoSDKService::GetProductPriceString(product));
    const auto& coinsOnly = Config().premium_iap_free;
    const bool isForMoney = std::find(coinsOnly.begin(), coinsOnly.end(), mapId) == coinsOnly.end()
        && Talvo::TalvoSDK::GetProductInfo(product); // a newer game may sell more
    or_->SetActive(isForMoney);
    purchaseButton->GetObject().SetActive(isForMoney);
    background->SetSizeDelta({ background->SizeDelta().x, isForMoney ? defaultHeight : newHeight });

    const MapProductCoin price = Config().GetMapProductCoin(mapId);
    buyNeedCoin = PriceOf(price);
    for (const engine::Ref<engine::Label>& text : coinTexts) {
        text->SetText(std::to_string(buyNeedCoin));
    }
    isDiscount = price.IsDiscount();
    for (const engine::Ref<engine::Object>& mark : discountMarks) {
        mark->SetActive(isDiscount);
    }
    noDiscountMark->SetActive(!isDiscount);
    if (isDiscount) {
        ShowDiscount(price);
    }
}

void AdvancedMapPurchaseView::ShowDiscount(const MapProductCoin& price)
{
    fullCoinText->SetText(std::to_string(price.originalCost));
    discountText->SetText(ILUtil::Translate("map_discount"));
    const double saved = (price.originalCost - buyNeedCoin) * 100.0 / price.originalCost; // subscribers save more
    discountRateText->SetText(engine::Format("{}%", static_cast<int>(saved)));
    endTime = price.EndTime();
    CoroutineTools::Instance()->AddPerSecondUpdateFunction({ this, &AdvancedMapPurchaseView::UpdateTime });
    timeText->SetText(TimeLeft(std::max(0, SecondsUntil(endTime))));
}

void AdvancedMapPurchaseView::UpdateTime()
{
    const int seconds = SecondsUntil(endTime);
    if (seconds < 0) { // the prices go back
        if (engine::Touches::All().empty()) { // a finger that is on the button pays the price that it saw
            CoroutineTools::Instance()->RemovePerSecondUpdateFunction({ this, &AdvancedMapPurchaseView::UpdateTime });
            RefreshUi();
            SwallowFirstTaps();
        }
    } else {
        timeText->SetText(TimeLeft(seconds));
    }
}

// Buying.

void AdvancedMapPurchaseView::OnPurchaseButtonClick()
{
    if (mapId.empty() || IsSold()) {
        return;
    }
    TalvoSDKService::Instance().BuyProduct(
        product,
        [map = mapId, level = mainLevel](const std::string&) {
            AddAdvancedMap(map, level);
            FireStorePlayerData::UploadAllPlayerData();
        },
        TalvoSDKService::PremiumMapCategory + mapId);
    if (!Talvo::TalvoSDK::TryGetCurrentProductId().empty()) {
        engine::Preferences::SetText(TalvoSDKService::buyAdvancedMap, mapId);
    }
}

void AdvancedMapPurchaseView::OnCoinPurchaseButtonClick()
{
    if (IsSold() || !Talvo::TalvoSDK::TryGetCurrentProductId().empty()) { // the store may be about to sell it
        return;
    }
    PlayerDataMgr& player = PlayerDataMgr::Instance();
    if (player.Coin() < buyNeedCoin) {
        TipUtil::ShowTip(ILUtil::Translate("coin_not_enough"));
        return;
    }
    if (NetworkUtil::IsNoNet()) {
        TalvoSDKService::IAPBuyFailTip();
        return;
    }
    const bool isBought = player.ChangeTogether([&](PlayerData&) {
        player.CostCoin(isDiscount ? "premiummap_discount" : "premiummap", buyNeedCoin, mapId, 0);
        player.AddAdvancedMap(mapId);
    });
    if (!isBought) {
        return;
    }
    AddAdvancedMap(mapId, mainLevel);
    FireStorePlayerData::UploadAllPlayerData();
}

void AdvancedMapPurchaseView::AddAdvancedMap(const std::string& mapId, const std::shared_ptr<MainLevel>& level)
{
    PlayerDataMgr::Instance().AddAdvancedMap(mapId);
    ViewMgr& views = *ViewMgr::Instance();
    views.ShowView<AdvancedMapUnlockView>({ .opened = [mapId, level](const engine::Ref<AdvancedMapUnlockView>& view) {
        view->SetData(mapId, level, true);
    } });
    MainMapListViewManager::Instance().RefreshVipListView();
    if (const auto home = views.GetView<BackgroundView>()) {
        home->RefreshView();
    }
    views.TryCloseView<AdvancedMapPurchaseView>();
}

} // namespace vistoro
