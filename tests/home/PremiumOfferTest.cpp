#include "core/TipView.h"
#include "core/ViewMgr.h"
#include "data/AdvancedMapRemoteConfig.h"
#include "data/GameConfig.h"
#include "data/PlayerDataMgr.h"
#include "engine/app/Clock.h"
#include "engine/input/Touches.h"
#include "engine/render/Camera.h"
#include "engine/text/Label.h"
#include "engine/ui/Button.h"
#include "home/BackgroundView.h"
#include "home/maps/LevelItem.h"
#include "home/premium/AdvancedMapPurchaseView.h"
#include "home/premium/AdvancedMapUnlockView.h"
#include "modes/MainLevel.h"
#include "sdk/TalvoSDK.h"
#include "sdk/outside/LocalStoreFront.h"
#include "support/CloudCopy.h"
#include "support/GameApp.h"
#include "support/ToldEvents.h"

namespace vistoro {
namespace {

constexpr const char* Map = "newyork_harbour";

class PremiumOfferTest : public test::GameApp {
protected:
    void Begin()
    {
        WriteData("PlayerData/Data.json",
            R"({ "PlayerMapInfos": { "hawaii": { "mainPass": 2, "isOpened": true } }, "Coin": 9000 })");
        WriteData("Outside/store.json", R"({ "outcome": "ApproveLater", "laterSeconds": 3600 })");
        Start();
        ASSERT_TRUE(StepToHome());
        ASSERT_TRUE(app->StepUntil([] { return Talvo::TalvoSDK::IsIAPReady(); }));
        Step(40);
    }
    engine::Ref<AdvancedMapPurchaseView> OpenOffer(const std::string& map = Map)
    {
        ViewMgr::Instance()->ShowView<AdvancedMapPurchaseView>(
            { .opened = [map](const engine::Ref<AdvancedMapPurchaseView>& view) {
                view->SetData(map, MainLevel::GetMainLevel(map, EMainType::Advanced));
            } });
        EXPECT_TRUE(app->StepUntil([] { return IsOpen(); }));
        return ViewMgr::Instance()->GetView<AdvancedMapPurchaseView>();
    }
    static bool IsOpen() { return ViewMgr::Instance()->IsViewShow<AdvancedMapPurchaseView>(); }
    static PlayerDataMgr& Player() { return PlayerDataMgr::Instance(); }
    static void Approve() { engine::Calendar::Set(engine::Calendar::Now().AddSeconds(3601)); }
};

/// Neither for coins while the money is under way, nor once more when it has arrived.
TEST_F(PremiumOfferTest, AMapIsPaidForOnce)
{
    Begin();
    const auto offer = OpenOffer();
    GameConfig::GetConfig<AdvancedMapRemoteConfig>()->default_product.name = "iapc_giftpack_999"; // not seen yet
    offer->OnPurchaseButtonClick();
    offer->OnCoinPurchaseButtonClick(); // the store has the word
    ASSERT_TRUE(app->StepUntil([] { return AdvancedMapPurchaseView::IsPending(Map); }));
    offer->OnCoinPurchaseButtonClick();
    EXPECT_EQ(Player().Coin(), 9000);
    EXPECT_TRUE(app->StepUntil([] { return !IsOpen(); }));
    EXPECT_NE(test::ToldEvents().find("iap_close  item_category \"premiummap_newyork_harbour\""), std::string::npos);

    const auto again = OpenOffer(); // no card leads here now
    EXPECT_TRUE(app->StepUntil([] { return !IsOpen(); }));
    Approve();
    EXPECT_TRUE(app->StepUntil([] { return Player().playerData->AdvancedMap.Contains(Map); }));
    Step(60);
    OpenOffer()->OnCoinPurchaseButtonClick();
    EXPECT_EQ(Player().Coin(), 9000);
    EXPECT_TRUE(app->StepUntil([] { return !IsOpen(); }));
    const auto& purchases = Talvo::LocalStoreFront::Instance().Purchases();
    EXPECT_EQ(purchases.size(), 1u);
    EXPECT_EQ(purchases.front().productId, "zq.a.iapc.premiummap.499") << "at the price that was shown";
}

/// The settings may name a product that only newer games sell.
TEST_F(PremiumOfferTest, WhatTheStoreDoesNotKnowIsSoldForCoinsAlone)
{
    Begin();
    GameConfig::GetConfig<AdvancedMapRemoteConfig>()->default_product.name = "iapc_premiummap_799";
    const engine::Object& window = *OpenOffer()->GetObject().Find("Window");
    EXPECT_FALSE(window.Find("Money")->IsActive());
    EXPECT_TRUE(window.Find("Coins")->IsActive());
}

/// A subscriber's own discount comes on top of the map's.
TEST_F(PremiumOfferTest, TheSavingIsThatOfThePriceBesideIt)
{
    WriteData("Outside/purchases.json",
        R"([{ "productId": "zq.a.iap.subscription2.499", "transactionId": "1", "expires": 4000000000, "isConfirmed": true }])");
    Begin();
    const auto offer = OpenOffer(GameConfig::GetConfig<AdvancedMapRemoteConfig>()->AutoDiscountMap());
    const auto text = [&](const char* name) {
        return offer->GetObject().Find(name)->GetComponent<engine::Label>()->Text();
    };
    EXPECT_EQ(text("Window/Coins/Reduced/Price"), "2800");
    EXPECT_EQ(text("Window/Coins/Badge/Rate"), "44%") << "of 5000";
}

/// The offer that the card opens has the price under the same finger.
TEST_F(PremiumOfferTest, ASecondTapOnTheCardBuysNothing)
{
    Begin();
    const engine::Ref<engine::Object> coins = OpenOffer()->GetObject().Find("Window/Coins");
    const auto tap = [&] {
        engine::Touches::ScriptDown(engine::Camera::Interface()->WorldToScreen(coins->GetTransform().Position()));
        Step();
        engine::Touches::ScriptUp();
        Step(20);
    };
    Step(28);
    tap();
    EXPECT_EQ(Player().Coin(), 9000);
    tap();
    EXPECT_EQ(Player().Coin(), 4000);
}

/// The time of a discount may run out while a finger is on its way, or under it.
TEST_F(PremiumOfferTest, APressPaysNoPriceThatItsPlayerHasNotSeen)
{
    Begin();
    const auto prices = GameConfig::GetConfig<AdvancedMapRemoteConfig>();
    const auto openReduced = [&] {
        const std::string map = prices->AutoDiscountMap();
        const engine::Ref<engine::Object> coins = OpenOffer(map)->GetObject().Find("Window/Coins");
        Step(60);
        return std::pair(coins, prices->GetMapProductCoin(map).EndTime());
    };
    const auto [late, lateUntil] = openReduced();
    engine::Calendar::Set(lateUntil.AddSeconds(1));
    const auto price = late->Find("Plain/Price")->GetComponent<engine::Label>();
    ASSERT_TRUE(app->StepUntil([&] { return price->Text() == "5000"; }));
    late->GetComponent<engine::Button>()->Press();
    EXPECT_EQ(Player().Coin(), 9000);
    ViewMgr::Instance()->CloseView<AdvancedMapPurchaseView>();
    ASSERT_TRUE(app->StepUntil([] { return !IsOpen(); }));

    const auto [held, heldUntil] = openReduced();
    engine::Touches::ScriptDown(engine::Camera::Interface()->WorldToScreen(held->GetTransform().Position()));
    Step();
    engine::Calendar::Set(heldUntil.AddSeconds(1));
    Step(70);
    engine::Touches::ScriptUp();
    Step(2);
    EXPECT_EQ(Player().Coin(), 5500);
}

TEST_F(PremiumOfferTest, ForCoinsAMapIsThereAtOnceAlsoOnTheNextPhone)
{
    WriteData("Outside/cloud.json", R"({ "userId": "me" })");
    Begin();
    Player().SetCoin(4999);
    const auto button = OpenOffer()->GetObject().Find("Window/Coins")->GetComponent<engine::Button>();
    Step(60);
    button->Press();
    EXPECT_FALSE(Player().playerData->AdvancedMap.Contains(Map));
    EXPECT_EQ(Player().Coin(), 4999);

    Player().SetCoin(5000);
    button->Press();
    EXPECT_TRUE(app->StepUntil([] { return !IsOpen() && ViewMgr::Instance()->IsViewShow<AdvancedMapUnlockView>(); }));
    EXPECT_TRUE(app->StepUntil([] { return IsHeard("audio_unlock_area"); }, 1));
    EXPECT_TRUE(Player().playerData->AdvancedMap.Contains(Map));
    EXPECT_EQ(Player().Coin(), 0);
    const engine::Json copy = test::CloudCopy(*app);
    EXPECT_EQ(copy["coin"], engine::Json(0));
    EXPECT_EQ(copy["advanced_map"].Print(), R"(["newyork_harbour"])");
}

TEST_F(PremiumOfferTest, TheCardFollowsADiscountThatChanges)
{
    Begin();
    const auto home = ViewMgr::Instance()->GetView<BackgroundView>();
    home->ShowFragmentView(EToggleViewType::Advanced);
    const auto prices = GameConfig::GetConfig<AdvancedMapRemoteConfig>();
    const auto badge = [&] {
        Step(70);
        const engine::Object& card = home->GetLevelItem(prices->AutoDiscountMap())->GetObject();
        return card.Find("Content/Purchase/Off/Label")->GetComponent<engine::Label>()->Text();
    };
    EXPECT_EQ(badge(), "-30%");
    prices->auto_discount = 50;
    EXPECT_EQ(badge(), "-50%");
}

} // namespace
} // namespace vistoro
