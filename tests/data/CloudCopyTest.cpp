#include "support/CloudCopy.h"
#include "core/ILUtil.h"
#include "data/ChallengeGameProgress.h"
#include "data/DataTest.h"
#include "data/FireStorePlayerData.h"
#include "data/NativeDataManager.h"
#include "engine/net/Network.h"
#include "home/RestoreProgressManager.h"

using namespace vistoro;
using Talvo::LocalCloudBackend;

namespace {

/// One cloud for every program of a test. Each answer takes a few frames.
class CloudCopyTest : public vistoro::test::DataTest {
protected:
    void BeginOnline()
    {
        Begin();
        SignIn(user);
        TakeComplaints(); // what was changed before the sign-in
    }
    /// The player gets a new phone: all is gone but the cloud.
    void BeginOnNewPhone()
    {
        Step(60);
        engine::Files::FinishWriting();
        app.reset();
        for (const auto& entry : std::filesystem::directory_iterator(dataFolder)) {
            if (entry.path().filename() != "Outside") {
                std::filesystem::remove_all(entry.path());
            }
        }
        BeginOnline();
    }
    engine::Json Document() { return test::CloudCopy(*app); }
    void SetDocument(const std::string& fields)
    {
        LocalCloudBackend::Instance().WriteDocument("zq_users", user, engine::Json::Parse(fields), {});
    }
    void Restore()
    {
        bool isDone = false;
        FireStorePlayerData::FetchUserData(
            [&](const FireStorePlayerData& data) {
                Manager().RestorePlayerProgress(data);
                isDone = true;
            },
            {});
        ASSERT_TRUE(app->StepUntil([&] { return isDone; }));
    }

    std::string user = "me";
};

} // namespace

TEST_F(CloudCopyTest, ANewPhoneGetsEverythingBackAlsoAfterPlayingOnIt)
{
    BeginOnline();
    Manager().AddCoin("gift", 500);
    Manager().SetBatteryCount(4);
    Manager().AddAdvancedMap("p");
    Manager().SetIsNoAD(true);
    Manager().AddPlayerPayMoney(9.99);
    Manager().OnBuySubscription("monthly");
    Step(60);
    for (const char* map : { "a", "b", "c" }) {
        Manager().CompleteLevel(ELevelType::Find_It, EMainType::Free, map);
        Step(60);
    }
    EXPECT_EQ(Document()["coin"], engine::Json(500));

    BeginOnNewPhone();
    RestoreProgressManager::TouchInstance();
    Manager().AddCoin("gift", 20); // the first map is played before anything is offered
    Manager().SetIsNoAD(false);
    Manager().CompleteLevel(ELevelType::Find_It, EMainType::Free, "a");
    Step(60);
    const engine::Json meanwhile = Document();
    EXPECT_EQ(meanwhile["coin"], engine::Json(500)) << "nothing lower is written over what isn't restored yet";
    EXPECT_EQ(meanwhile["is_no_ad"], engine::Json(true));
    EXPECT_EQ(meanwhile["battery"], engine::Json(4));
    EXPECT_TRUE(RestoreProgressManager::Instance()->IsCanShowRestoreView);

    Restore();
    EXPECT_EQ(Manager().Coin(), 500);
    EXPECT_EQ(Manager().BatteryCount(), 4);
    EXPECT_EQ(Manager().Subscription(), "monthly");
    EXPECT_TRUE(Manager().IsNoAD());
    EXPECT_TRUE(Player().AdvancedMap.Contains("p"));
    EXPECT_EQ(Player().PayMoney, 9.99);
    EXPECT_EQ(Player().GetMainLevel(), 3);

    Manager().CostCoin("hint", 100); // from here on the copy follows, also downwards
    EXPECT_EQ(Document()["coin"], engine::Json(400));
    WriteData("PlayerData/Data.json", "damaged");
    BeginOnline();
    EXPECT_EQ(Manager().Coin(), 400);
    EXPECT_EQ(Player().GetMainLevel(), 3);
    TakeComplaints();
}

TEST_F(CloudCopyTest, AnUploadKeepsTheBetterOfBothForAllThatOnlyGrows)
{
    BeginOnline();
    Manager().SetUUID("me");
    SetDocument(R"({ "coin": 500, "c_thief": 12, "map_info": { "a": { "mainPass": 5 }, "z": { "matchPass": 1 } },
        "advanced_map": ["x", "p"], "pay_money": 3, "collection_card": ["fox"], "subscription": "monthly",
        "is_no_ad": true, "is_payer": true, "has_try_free_trial": true, "has_get_month_sub_reward": true })");
    NativeDataManager::GetNativeData<ChallengeGameProgress>("ChallengeGameProgress")
        ->SetChallengeTypePassLevel(ChallengeType::Thief, 9);
    Manager().AddAdvancedMap("p");
    Manager().AddAdvancedMap("q");
    Change([](PlayerData& player) {
        for (const char* map : { "a", "b", "c", "d" }) {
            player.PassMap(ELevelType::Find_It, map);
        }
        player.Coin = 20;
    });
    FireStorePlayerData::UploadAllPlayerData();
    FireStorePlayerData::UploadAllPlayerData(); // one at a time, which is no fault
    const engine::Json copy = Document();
    EXPECT_EQ(copy["coin"], engine::Json(20));
    EXPECT_EQ(copy["c_thief"], engine::Json(12));
    EXPECT_EQ(copy["pay_money"], engine::Json(3.0));
    EXPECT_EQ(copy["advanced_map"].Print(), R"(["p","q","x"])");
    EXPECT_EQ(copy["collection_card"].Print(), R"(["fox"])");
    EXPECT_EQ(copy["subscription"], engine::Json("monthly"));
    for (const char* once : { "is_no_ad", "is_payer", "has_try_free_trial", "has_get_month_sub_reward" }) {
        EXPECT_EQ(copy[once], engine::Json(true)) << once;
    }
    EXPECT_EQ(copy["map_info"]["a"]["mainPass"], engine::Json(5));
    EXPECT_EQ(copy["map_info"]["b"]["mainPass"], engine::Json(1));
    EXPECT_EQ(copy["map_info"]["z"]["matchPass"], engine::Json(1));
    EXPECT_EQ(Player().PlayerMapInfos.At("a").mainPass, 1);
}

TEST_F(CloudCopyTest, NoDocumentMakesAPlayerPoorerOrBreaksTheRestore)
{
    struct Case {
        const char* document;
        int coins, mainLevel;
    };
    const Case cases[] = {
        { R"({ "coin": 40 })", 300, 1 },
        { R"({ "coin": -7, "magnifier": -1, "main_level": 2147483647, "map_info": {} })", 300, 1 },
        { R"({ "coin": 900, "main_level": 3 })", 900, 3 },
        { R"({ "main_level": 2, "main_pass_arr": [7, 1], "match_pass_arr": null })", 300, 2 },
        { R"({ "vitality_count": 12.75, "map_info": { "../a": { "mainPass": 1 }, "b": { "mainPass": -4 } },
            "advanced_map": ["../../x"] })",
            300, 1 },
    };
    for (const Case& one : cases) {
        user += "x";
        BeginOnNewPhone();
        Manager().SetUUID(user);
        Change([](PlayerData& player) {
            player.Coin = 300;
            player.PlayerMapInfos["a"] = { 4, 2, 0, true };
        });
        SetDocument(one.document);
        Restore();
        EXPECT_EQ(Manager().Coin(), one.coins) << one.document;
        EXPECT_EQ(Manager().MagnifierCount(), 3) << one.document;
        EXPECT_EQ(Player().GetMainLevel(), one.mainLevel) << one.document;
        EXPECT_GE(Player().PlayerMapInfos.At("a").mainPass, 4) << one.document;
        EXPECT_EQ(Player().PlayerMapInfos.At("a").matchPass, 2) << one.document;
        EXPECT_FALSE(Player().PlayerMapInfos.Contains("../a"));
        EXPECT_TRUE(Player().AdvancedMap.empty());
    }
}

TEST_F(CloudCopyTest, OneOddFieldInTheCopyKeepsNoOtherFromBeingWritten)
{
    BeginOnline();
    SetDocument(R"({ "coin": 500, "battery": "many", "hourglass": 1 })");
    Manager().SetTimerCount(4);
    Manager().SetBatteryCount(2);
    Manager().SetCoin(20);
    const engine::Json copy = Document();
    EXPECT_EQ(copy["hourglass"], engine::Json(4));
    EXPECT_EQ(copy["battery"], engine::Json("many")) << "perhaps a newer game can read it";
    EXPECT_EQ(copy["coin"], engine::Json(500));
}

TEST_F(CloudCopyTest, ALateAnswerWritesNothingOld)
{
    BeginOnline();
    SetDocument(R"({ "coin": 1 })");
    LocalCloudBackend::Instance().settings.answerSeconds = 1;
    Manager().SetCoin(20); // asks first what the cloud has
    LocalCloudBackend::Instance().settings.answerSeconds = 0.1;
    FireStorePlayerData::UploadAllPlayerData();
    Manager().SetCoin(50);
    Step(120);
    EXPECT_EQ(Document()["coin"], engine::Json(50));
    TakeComplaints(); // a single field has to wait for the upload
}

/// Without a network, or with a cloud that refuses. The next change that gets through takes all with it, also after
/// another start.
TEST_F(CloudCopyTest, WhatTheCloudHasMissedFollowsLater)
{
    BeginOnline();
    Manager().AddCoin("gift", 10);
    Step(60);
    engine::Network::SetReachability(engine::Reachability::None);
    Manager().SetBatteryCount(7);
    Manager().CompleteLevel(ELevelType::Find_It, EMainType::Free, "a");
    Step(60);
    TakeComplaints();
    engine::Network::SetReachability(engine::Reachability::Local);
    BeginOnline();
    Manager().AddCoin("gift", 10);
    EXPECT_EQ(Document()["map_info"]["a"]["mainPass"], engine::Json(1));
    EXPECT_EQ(Document()["battery"], engine::Json(7));

    LocalCloudBackend::Instance().settings.isRefusing = true;
    Manager().CompleteLevel(ELevelType::Find_It, EMainType::Free, "b");
    Step(60);
    Manager().AddCoin("gift", 10); // in vain too
    Step(60);
    LocalCloudBackend::Instance().settings.isRefusing = false;
    Manager().AddCoin("gift", 10);
    EXPECT_EQ(Document()["map_info"]["b"]["mainPass"], engine::Json(1));

    engine::Network::SetReachability(engine::Reachability::None);
    Manager().SetBatteryCount(3);
    engine::Network::SetReachability(engine::Reachability::Local);
    LocalCloudBackend::Instance().settings.isSilent = true; // writing needs no answer
    Manager().AddCoin("gift", 10);
    LocalCloudBackend::Instance().settings.isSilent = false;
    EXPECT_EQ(Document()["battery"], engine::Json(3));
    TakeComplaints();
}

/// A newer game has written it.
TEST_F(CloudCopyTest, ACopyThatCantBeReadStillGetsSingleFields)
{
    BeginOnline();
    Manager().AddCoin("gift", 10);
    Step(60);
    SetDocument(R"({ "collection_card": "odd" })");
    Manager().CompleteLevel(ELevelType::Find_It, EMainType::Free, "a");
    for (int count = 1; count <= 2; ++count) {
        Manager().SetCoin(count);
        Manager().SetBatteryCount(count);
        EXPECT_EQ(Document()["battery"], engine::Json(count));
    }
}

TEST_F(CloudCopyTest, AReadAlwaysEnds)
{
    BeginOnline();
    std::string answer;
    const auto read = [&] {
        answer.clear();
        FireStorePlayerData::FetchUserData({}, [&](const std::string& text) { answer = text; });
        EXPECT_EQ(answer, "") << "never within the call";
    };
    read(); // there is no document
    EXPECT_TRUE(app->StepUntil([&] { return !answer.empty(); }));
    EXPECT_EQ(answer, ILUtil::Translate("synchronization_fail"));

    LocalCloudBackend::Instance().settings.isSilent = true;
    read();
    FireStorePlayerData::UploadAllPlayerData();
    Step(32, 1);
    EXPECT_FALSE(answer.empty());
    LocalCloudBackend::Instance().settings.isSilent = false;
    TakeComplaints();
    EXPECT_TRUE(FireStorePlayerData::IsCanUploadPlayerData()) << "the upload has given up too";

    engine::Network::SetReachability(engine::Reachability::None);
    read();
    Manager().SetCoin(3);
    Step(2);
    EXPECT_FALSE(answer.empty());
    EXPECT_EQ(TakeComplaints().size(), 2u);
}
