#include "core/CoreEvents.h"
#include "core/EventMgr.h"
#include "core/ILUtil.h"
#include "core/TextTools.h"
#include "core/TipView.h"
#include "data/NativeDataManager.h"
#include "data/PlayerIAPPayData.h"
#include "engine/app/Clock.h"
#include "engine/storage/Preferences.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "sdk/TalvoIAP.h"
#include "sdk/TalvoSettings.h"
#include "store/IAPConfig.h"
#include "store/IAPLoadingView.h"
#include "store/StoreTest.h"
#include "support/FullDisk.h"

using namespace vistoro;
using Talvo::TalvoSDK;

namespace {

constexpr const char* PremiumMap = "iapc_premiummap_499";

class BuyingTest : public test::StoreTest {
protected:
    /// What the player reads at the moment; empty: nothing.
    static std::string Tip()
    {
        const auto tip = ViewMgr::Instance()->GetView<TipView>();
        return tip && tip->IsActived() ? tip->GetObject().FindComponent<engine::Label>()->Text() : "";
    }
    static double Paid() { return NativeDataManager::GetNativeData<PlayerIAPPayData>()->payAmount; }
};

} // namespace

TEST_F(BuyingTest, TheStoresShowWhatPurchasesGive)
{
    Begin();
    const auto& sold = Talvo::TalvoSettings::Instance().Products;
    EXPECT_EQ(sold.size(), 27u);
    for (const Talvo::ProductSetting& setting : sold) {
        const IAPProduct* shown = IAPConfig::Instance()->GetProductByName(setting.ProductName);
        ASSERT_NE(shown, nullptr) << setting.ProductName;
        EXPECT_EQ(shown, IAPConfig::Instance()->GetProductByID(setting.GooglePlayProductId));
        EXPECT_TRUE(shown->itemIcon) << setting.ProductName;
        const auto given = IAPManager::GetBonusByProduct(setting.ProductName);
        EXPECT_EQ(given ? given->num : 0, shown->bonus.at(0).num) << setting.ProductName;
        EXPECT_EQ(given ? given->id : PropsType::Coin, shown->bonus[0].id) << setting.ProductName;
    }
    EXPECT_NE(IAPConfig::Instance()->GetRemoveADProduct(), nullptr);
}

TEST_F(BuyingTest, APurchaseIsGivenAndBookedBeforeTheScreenSaysThanks)
{
    Open();
    std::string story;
    const auto count = [] { return std::to_string(Manager().MagnifierCount()); };
    EventMgr::Instance().AddListener<EventIAPSuccess>(
        [&](const EventIAPSuccess& event) { story += event.product.ProductName + " " + count() + ", "; });
    Buy("iapc_hint_999",
        [&](const std::string& name) { story += "thanks for " + name + " " + std::to_string(Paid()); });
    EXPECT_EQ(story, "iapc_hint_999 23, thanks for iapc_hint_999 9.990000");
    EXPECT_TRUE(Player().IsPayer);
    EXPECT_TRUE(Store().Purchases().at(0).isConfirmed);
}

TEST_F(BuyingTest, HoweverItEndsThePlayerGoesOn)
{
    Open();
    int ends = 0, thanks = 0;
    TalvoSDK::Callbacks().IAP.OnPurchaseEnd.Add(
        [&](const std::string&, bool isSuccess) { ends += isSuccess ? 100 : 1; });
    for (const char* outcome :
        { "UserCancelled", "PaymentDeclined", "ProductUnavailable", "Unknown", "ApproveLater" }) {
        Store().settings.outcome = outcome;
        ends = 0;
        Buy("iapc_hint_099", [&](const std::string&) { ++thanks; });
        EXPECT_EQ(ends, 1) << outcome;
        EXPECT_FALSE(ViewMgr::Instance()->IsViewShow<IAPLoadingView>()) << outcome;
    }
    EXPECT_EQ(thanks, 0);
    EXPECT_EQ(Manager().MagnifierCount(), 3);
}

TEST_F(BuyingTest, WhoeverBuysHearsHowItEnds)
{
    Open();
    std::string heard;
    const auto hear = [&](const std::string& name, bool isSuccess) { heard += name + (isSuccess ? "+" : "-"); };
    TalvoSDK::Purchase("unknown", hear);
    EXPECT_EQ(heard, "unknown-");
    EXPECT_TRUE(Complained("Can't find product"));
    heard.clear();
    TalvoSDK::Purchase("iapc_hint_099", hear);
    TalvoSDK::Purchase("iapc_hint_499", [&](const std::string&, bool) { heard = "the second tap"; });
    EXPECT_TRUE(app->StepUntil([&] { return !heard.empty(); }));
    EXPECT_EQ(heard, "iapc_hint_099+");
}

TEST_F(BuyingTest, ATapOnWhatIsNotSoldIsAnswered)
{
    Open();
    settings.unavailable = { TalvoSDK::GetProductInfo(PremiumMap)->Id };
    for (const char* product : { PremiumMap, "unknown" }) {
        Open();
        TalvoSDKService::Instance().BuyProduct(product);
        EXPECT_TRUE(app->StepUntil([] { return Tip() == ILUtil::Translate("iap/buy_fail"); })) << product;
    }
    EXPECT_TRUE(Complained("Can't find product"));
}

TEST_F(BuyingTest, AFaultInTheGameEndsNoPurchase)
{
    BeginWithStore();
    Talvo::PurchaseCallbacks& callbacks = TalvoSDK::Callbacks().IAP;
    const auto fail = [](const auto&...) { throw engine::Failure("the game's own"); };
    std::string reasons;
    callbacks.OnIAPInitStart.Add(fail);
    callbacks.OnPurchaseStart.Add(fail);
    callbacks.OnPurchaseEnd.Add(fail);
    callbacks.OnPurchaseFailed.Add([&](const std::string&, const std::string& reason) { reasons += reason; });
    ASSERT_TRUE(app->StepUntil(&TalvoSDK::IsIAPReady));
    Step(60);
    Buy("iapc_hint_099");
    EXPECT_EQ(Manager().MagnifierCount(), 5);
    Store().settings.outcome = "UserCancelled";
    Buy("iapc_hint_099");
    EXPECT_EQ(reasons, "UserCancelled");
    EXPECT_TRUE(Complained("the game's own"));
}

TEST_F(BuyingTest, WipedPurchasesDontComeBackWithTheNextOne)
{
    Open();
    Buy("iapc_hint_099");
    EXPECT_EQ(Talvo::TalvoIAP::Instance().PurchaseCount(), 1);
    TalvoSDK::ClearData();
    Buy("iapc_hint_499");
    EXPECT_EQ(Talvo::IAPModel::Load().buyCount, 1);
}

TEST_F(BuyingTest, TwoTapsBuyOnce)
{
    Open();
    int thanks = 0;
    const auto thank = [&](const std::string&) { ++thanks; };
    TalvoSDKService::Instance().BuyProduct("iapc_hint_099", thank);
    Buy("iapc_hint_499", thank);
    Step(60);
    EXPECT_EQ(thanks, 1);
    EXPECT_EQ(Manager().MagnifierCount(), 5);
}

/// The action of the first tap must not wait for whatever is bought next.
TEST_F(BuyingTest, ATapBeforeTheStoreIsOpenBuysNothingLater)
{
    BeginWithStore();
    bool isThanked = false;
    TalvoSDKService::Instance().BuyProduct(
        PremiumMap, [&](const std::string&) { isThanked = true; }, "premiummap_p");
    EXPECT_TRUE(Complained("IAP is not ready"));
    ASSERT_TRUE(app->StepUntil([] { return TalvoSDK::IsIAPReady(); }));
    Step(60);
    Buy("iapc_hint_099");
    EXPECT_FALSE(isThanked);
    EXPECT_TRUE(Player().AdvancedMap.empty());
    EXPECT_EQ(Manager().MagnifierCount(), 5);
}

TEST_F(BuyingTest, AMapThatIsApprovedDaysLaterIsTheOneThatWasBought)
{
    settings.outcome = Talvo::LocalStoreFront::ApproveLater;
    settings.laterSeconds = 2 * 24 * 3600;
    Open();
    TalvoSDKService::SetIAPCategory("premiummap_p");
    Buy(PremiumMap);
    Store().settings.outcome = Talvo::LocalStoreFront::Approve;
    TalvoSDKService::SetIAPCategory(IAPCategory::home);
    Buy("iapc_compass_099");
    EXPECT_TRUE(Player().AdvancedMap.empty());

    now = now.AddSeconds(3 * 24 * 3600);
    BeginWithStore();
    EXPECT_TRUE(TalvoSDK::IsPurchasePending(PremiumMap, "premiummap_p")) << "it is on its way, and not for sale again";
    Open();
    EXPECT_TRUE(Player().AdvancedMap.Contains("p"));
    EXPECT_EQ(Manager().CompassCount(), 1) << "it is not brought again";
}

TEST_F(BuyingTest, OnlyTheMapThatWaitsIsSaidToWait)
{
    settings.outcome = Talvo::LocalStoreFront::ApproveLater;
    Open();
    for (const auto& [map, tip] : { std::pair("p", "iap/buy_pending"), std::pair("q", "iap/buy_fail") }) {
        ASSERT_TRUE(app->StepUntil([] { return Tip().empty(); }));
        TalvoSDKService::SetIAPCategory(std::string(TalvoSDKService::PremiumMapCategory) + map);
        Buy(PremiumMap);
        ASSERT_TRUE(app->StepUntil([] { return !Tip().empty(); }));
        EXPECT_EQ(Tip(), ILUtil::Translate(tip));
    }
}

/// Offers close while their purchase waits for approval. Some stores report that of every purchase at first, and the
/// offer must not close while the player is still buying.
TEST_F(BuyingTest, WhatIsBeingBoughtIsNotOnItsWayYet)
{
    settings.outcome = Talvo::LocalStoreFront::ApproveLater;
    Open();
    Buy("iap_subscription_499");
    ASSERT_TRUE(TalvoSDK::IsPurchasePending("iap_subscription_499"));
    TalvoSDK::Purchase("iap_subscription_499");
    EXPECT_FALSE(TalvoSDK::IsPurchasePending("iap_subscription_499"));
    ASSERT_TRUE(app->StepUntil([] { return TalvoSDK::TryGetCurrentProductId().empty(); }));
    EXPECT_TRUE(TalvoSDK::IsPurchasePending("iap_subscription_499"));
}

TEST_F(BuyingTest, WhatArrivesLateIsThankedForOnce)
{
    settings.outcome = Talvo::LocalStoreFront::ApproveLater;
    Open();
    Buy("iap_noads_999");
    ASSERT_TRUE(app->StepUntil([] { return !Tip().empty(); }));
    EXPECT_EQ(Tip(), ILUtil::Translate("iap/buy_pending"));
    ASSERT_TRUE(app->StepUntil([] { return Tip().empty(); }));
    now = now.AddSeconds(61);
    engine::Calendar::Set(now, false);
    ASSERT_TRUE(app->StepUntil([] { return !Tip().empty(); }));
    EXPECT_EQ(Tip(), ILUtil::Translate("iap/buy_success"));

    Open(); // the store brings what is owned at every start
    EXPECT_TRUE(Manager().IsNoAD());
    EXPECT_EQ(Tip(), "");
}

TEST_F(BuyingTest, ADamagedRecordDoesntGiveAPurchaseTwice)
{
    Open();
    Buy("iapc_hint_099");
    const std::string payments = NativeDataManager::GetNativeData<PlayerIAPPayData>()->FilePath();
    for (const bool isBooked : { true, false }) {
        app.reset();
        if (!isBooked) { // the game was killed before
            ASSERT_TRUE(std::filesystem::remove(payments));
        }
        WriteData("PlayerData/Data.json", "{");
        WriteData("Outside/purchases.json",
            Replace(ReadData("Outside/purchases.json"), "\"isConfirmed\": true", "\"isConfirmed\": false"));
        Open();
        EXPECT_TRUE(Complained("Data.json can't be read"));
        TakeComplaints();
        EXPECT_TRUE(Store().Purchases().at(0).isConfirmed);
        EXPECT_EQ(Manager().MagnifierCount(), 5) << isBooked;
    }
}

/// The player's file needs more room than the list of payments.
TEST_F(BuyingTest, WhatFoundNoRoomOnTheDiskIsGivenAgain)
{
    Open();
    engine::Files::FinishWriting();
    std::filesystem::remove(dataFolder / "PlayerData/Data.json.bad");
    const auto size = std::filesystem::file_size(dataFolder / "PlayerData/Data.json");
    {
        const engine::test::FullDisk disk(size - 1);
        Buy("iapc_hint_099");
        EXPECT_FALSE(Store().Purchases().at(0).isConfirmed);
        app.reset(); // the game is killed
        engine::Files::FinishWriting();
    }
    TakeComplaints();
    Open();
    EXPECT_TRUE(Store().Purchases().at(0).isConfirmed);
    EXPECT_EQ(Manager().MagnifierCount(), 5);
}

TEST_F(BuyingTest, TheTestStoreForgetsNothing)
{
    Open();
    Buy("iap_subscription_499");
    Buy("iapc_hint_099");
    now = now.AddDays(-30); // the clock was wrong, or is now
    Open();
    EXPECT_TRUE(TalvoSDKService::Instance().IsSubscribed());
    Buy("iapc_hint_099");
    EXPECT_EQ(Manager().MagnifierCount(), 7);

    app.reset();
    WriteData("Outside/purchases.json", "[ {");
    Open();
    EXPECT_TRUE(Complained("purchases.json"));
    Buy("iapc_hint_099");
    EXPECT_EQ(ReadData("Outside/purchases.json.bad"), "[ {");
}

TEST_F(BuyingTest, FreshDataGetBackWhatIsOwnedWithoutANewPayment)
{
    Open();
    Buy("iap_noads_999");
    Buy("iap_subscription_499");
    EXPECT_TRUE(TalvoSDKService::Instance().IsSubscribed());
    app.reset();
    for (const char* folder : { "PlayerData", "NativeData", "GameGlobalData" }) {
        std::filesystem::remove_all(dataFolder / folder);
    }
    for (const auto& file : std::filesystem::directory_iterator(dataFolder)) {
        if (file.is_regular_file()) { // the preferences
            std::filesystem::remove(file);
        }
    }
    Open();
    EXPECT_TRUE(Manager().IsNoAD());
    EXPECT_TRUE(TalvoSDKService::Instance().IsSubscribed());
    EXPECT_EQ(Paid(), 0);
    EXPECT_FALSE(Player().IsPayer);

    BeginWithStore();
    EXPECT_TRUE(TalvoSDKService::Instance().IsSubscribed()) << "also while the store can't be asked";
    now = now.AddSeconds(8 * 24 * 3600);
    BeginWithStore();
    EXPECT_FALSE(TalvoSDKService::Instance().IsSubscribed()) << "it has run out";
    ASSERT_TRUE(app->StepUntil([] { return TalvoSDK::IsIAPReady(); }));
    EXPECT_FALSE(TalvoSDKService::Instance().IsSubscribed());
}

TEST_F(BuyingTest, WhatWasBoughtOnAnotherDeviceComesWithATapOnIt)
{
    Open();
    Buy("iap_noads_999");
    Manager().SetIsNoAD(false); // this one hasn't heard of it
    Buy("iap_noads_999");
    EXPECT_EQ(Tip(), ILUtil::Translate("iap/buy_success"));
    EXPECT_TRUE(app->StepUntil([] { return Manager().IsNoAD(); }, 2));
}

TEST_F(BuyingTest, WhatNobodyCanGiveIsKeptByTheStore)
{
    Open();
    Buy(PremiumMap); // which one?
    EXPECT_TRUE(Complained("Nobody knows what iapc_premiummap_499 gives"));
    EXPECT_TRUE(Complained("can't be given out yet"));
    EXPECT_FALSE(Store().Purchases().at(0).isConfirmed);
    EXPECT_EQ(Player().PayMoney, 0) << "half of it was done";
    EXPECT_FALSE(Talvo::TalvoIAP::Instance().ProcessPurchase({ "sold by a newer version", "1", "1", "home" }));
    EXPECT_TRUE(Complained("can't find ProductInfo"));

    BeginWithStore();
    engine::Preferences::SetText(TalvoSDKService::buyAdvancedMap, "p");
    ASSERT_TRUE(app->StepUntil([] { return Store().Purchases().at(0).isConfirmed; }));
    EXPECT_TRUE(Player().AdvancedMap.Contains("p"));
}

TEST_F(BuyingTest, PricesAreWrittenAsTheStoreWritesThem)
{
    struct Case {
        const char *currency, *price, *other;
    };
    for (const Case& each : { Case { "EUR", "4,99 €", "8,32 €" }, Case { "USD", "$4.99", "$8.32" },
             Case { "VND", "130.000 ₫", "8 ₫" }, Case { "JPY", "￥750", "￥8" }, Case { "", "$4.99", "$8.32" },
             Case { "EGP", ".\u0645.\u062C 249.50", ".\u0645.\u062C 8.32" } }) {
        settings.currency = each.currency;
        Open();
        const auto plain = [](std::string text) { // without no-break spaces and marks that nobody sees
            return Replace(Replace(std::move(text), "\u00A0", " "), "\u200F", "");
        };
        EXPECT_EQ(plain(TalvoSDKService::GetProductPriceString(PremiumMap)), each.price);
        EXPECT_EQ(plain(TalvoSDKService::FormatPriceLocalized(8.3166f, PremiumMap)), each.other);
    }
    EXPECT_EQ(TalvoSDKService::GetProductPriceString(""), "$0");
}
