#include "core/CoroutineTools.h"
#include "data/NativeDataManager.h"
#include "engine/types/Type.h"
#include "support/GameApp.h"

using namespace vistoro;

namespace {

class TestRecord : public NativeDataBase<TestRecord> {
public:
    static void Describe(engine::Type<TestRecord>& type)
    {
        type.Field("coins", &TestRecord::coins);
        type.Field("name", &TestRecord::name);
    }
    int coins = 5;
    std::string name = "new";
};
class OtherRecord : public NativeDataBase<OtherRecord> {
public:
    static void Describe(engine::Type<OtherRecord>&) { }
};

class NativeDataTest : public vistoro::test::GameApp {
protected:
    NativeDataTest()
    {
        options.firstScene.clear();
        Start();
    }
    static std::shared_ptr<TestRecord> Record(bool isNew = false)
    {
        return NativeDataManager::GetNativeData<TestRecord>({}, isNew);
    }
    std::string File() const { return ReadData("NativeData/TestRecord.json"); }
};

} // namespace

TEST_F(NativeDataTest, ARecordIsTheSameObjectForEveryoneAndSurvivesARestart)
{
    Record()->coins = 70;
    EXPECT_EQ(Record()->coins, 70);
    EXPECT_EQ(File(), "") << "only saving writes";
    Record()->Save(true);
    EXPECT_EQ(File(), "{\n  \"coins\": 70,\n  \"name\": \"new\"\n}");

    Start();
    EXPECT_EQ(Record()->coins, 70);
    EXPECT_EQ(Record(true)->coins, 5) << "begun anew";
    EXPECT_EQ(Record()->coins, 5);
    EXPECT_THROW(NativeDataManager::GetNativeData<OtherRecord>("TestRecord"), engine::InvalidOperation);
}

TEST_F(NativeDataTest, ABurstOfChangesIsOneWriteAndNoneIsLostWhenThePlayerLeaves)
{
    const auto change = [](int coins) {
        Record()->coins = coins;
        Record()->Save(false);
    };
    change(1);
    change(2);
    Step(30);
    EXPECT_EQ(File(), "");
    Step(40);
    EXPECT_NE(File().find("2"), std::string::npos);

    change(3);
    app->SetFocus(false);
    Step();
    EXPECT_NE(File().find("3"), std::string::npos);

    NativeDataManager::AddSaveDataList("nobody");
    change(4);
    engine::App::Quit();
    Step();
    EXPECT_NE(File().find("4"), std::string::npos);
    EXPECT_EQ(TakeComplaints().size(), 1u);
}

TEST_F(NativeDataTest, WhatTheFileLacksIsNewAndWhatIsDamagedIsSetAside)
{
    WriteData("NativeData/TestRecord.json", R"({ "name": "old" })");
    EXPECT_EQ(Record()->name, "old");
    EXPECT_EQ(Record()->coins, 5);

    for (const char* damaged : { "", "null", "[1]", "{ \"coins\": 7", R"({ "coins": "many" })" }) {
        WriteData("NativeData/TestRecord.json", damaged);
        Start();
        EXPECT_EQ(Record()->coins, 5) << damaged;
        EXPECT_EQ(Record()->name, "new") << damaged;
        EXPECT_EQ(ReadData("NativeData/TestRecord.json.bad"), damaged);
        EXPECT_EQ(TakeComplaints().size(), 1u) << damaged;
    }
}

TEST_F(NativeDataTest, EveryMapHasRecordsHoweverLongItsName)
{
    const std::string map(100, 'm');
    ASSERT_TRUE(NativeDataManager::IsSafeName(map));
    const std::string name = "ContinuousTask_" + map + "_FindIt";
    NativeDataManager::GetNativeData<TestRecord>(name)->Save(true);
    EXPECT_NE(ReadData("NativeData/" + name + ".json"), "");
    EXPECT_FALSE(NativeDataManager::IsSafeName(map + "m"));
}

TEST_F(NativeDataTest, NamesCannotLeaveTheFolder)
{
    WriteData("secret.json", "{}");
    for (const char* name : { "../secret", "a/b", "..", "a\\b", " " }) {
        EXPECT_THROW(NativeDataManager::GetNativeData<TestRecord>(name), engine::ArgumentFailure) << name;
        EXPECT_FALSE(NativeDataManager::DeleteData(name)) << name;
    }
    EXPECT_EQ(ReadData("secret.json"), "{}");
}
