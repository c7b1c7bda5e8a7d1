#include "engine/app/Clock.h"
#include "engine/net/Network.h"
#include "sdk/outside/LocalCloudBackend.h"
#include "sdk/runtime/remote/ABTestManager.h"
#include "sdk/runtime/remote/RemoteConfigManager.h"
#include "support/TestApp.h"

namespace Talvo {
namespace {

using Manager = RemoteConfigManager;

class RemoteConfigTest : public engine::test::AppTest {
protected:
    static LocalCloudBackend& Cloud() { return LocalCloudBackend::Instance(); }

    /// The backend answers, then the manager starts.
    void Start(const RemoteData& defaults = {})
    {
        bool hasAnswered = false;
        Cloud().Start([&](bool) { hasAnswered = true; });
        app->StepUntil([&] { return hasAnswered; });
        Manager::OnFetchCompleted().Add([this](bool isSuccess) { results += isSuccess ? "+" : "-"; });
        Manager::Init(defaults, Manager::DefaultUpdateHours, false);
    }
    bool Ends(const char* expected)
    {
        app->StepUntil([&] { return results.size() >= std::string_view(expected).size(); });
        return std::exchange(results, {}) == expected;
    }
    static std::string Text(std::string_view key)
    {
        const Value* value = Manager::Find(key);
        return value == nullptr ? "none" : ToText(*value);
    }

    std::string results; // of fetches
};

TEST_F(RemoteConfigTest, WhatWasFetchedOnceCountsFromTheNextStartOn)
{
    Cloud().settings.remoteValues = { { "hint", "7" } };
    Start({ { "hint", 3 }, { "time", 30 } });
    EXPECT_EQ(Text("hint"), "3");
    EXPECT_TRUE(Ends("+"));
    EXPECT_EQ(Text("hint") + Text("time"), "730");

    Restart();
    results.clear();
    engine::Network::SetReachability(engine::Reachability::None);
    Manager::AddDefaultValues({ { "hint", 3 } });
    EXPECT_EQ(Text("hint"), "7") << "the backend need not answer for that";
    Start();
    EXPECT_TRUE(Ends("-"));
    EXPECT_EQ(Text("hint"), "7");
    TakeComplaints();
}

TEST_F(RemoteConfigTest, TheServerIsAskedOnlyForNews)
{
    Start();
    EXPECT_TRUE(Ends("+"));
    engine::Calendar::Set(engine::Calendar::UtcNow().AddSeconds(3600));
    Manager::FetchAll(false);
    EXPECT_TRUE(Ends("+"));
    EXPECT_EQ(Cloud().Remote()->serverQuestions, 1);
    Manager::FetchAll(true);
    EXPECT_TRUE(Ends("+"));
    EXPECT_EQ(Cloud().Remote()->serverQuestions, 2);
    engine::Calendar::Set(engine::Calendar::UtcNow().AddSeconds(3 * 3600));
    Manager::FetchAll(false);
    EXPECT_TRUE(Ends("+"));
    EXPECT_EQ(Cloud().Remote()->serverQuestions, 3);
}

TEST_F(RemoteConfigTest, WhoNeverAnswersHasFailed)
{
    Start();
    EXPECT_TRUE(Ends("+"));
    Cloud().settings.isSilent = true;
    Manager::FetchAll(true);
    EXPECT_TRUE(Ends("-"));
    TakeComplaints();
}

TEST_F(RemoteConfigTest, WithoutTheServiceTheDefaultsCount)
{
    Manager::FetchAll(true);
    EXPECT_TRUE(Complained("call Init first"));
    Cloud().settings.isAvailable = false;
    Start({ { "time", 30 } });
    EXPECT_TRUE(Complained("init failed"));
    EXPECT_EQ(Text("time"), "30");
    EXPECT_TRUE(Manager::GetAllValues().empty());
}

TEST_F(RemoteConfigTest, ListenersHearOfChangesOnly)
{
    const std::string section = R"( {"enable": true} )";
    Cloud().settings.remoteValues = { { "a", "1" }, { "b", section }, { "c", "{}" } };
    std::string heard;
    for (const char* key : { "a", "b" }) {
        Manager::RegisterOnValueChanged(
            key, [&](const std::string& name, const std::string& value) { heard += name + value + ";"; });
    }
    Manager::RegisterConfig("c", "default");
    Start();
    EXPECT_TRUE(Ends("+"));
    EXPECT_EQ(std::exchange(heard, {}), "a1;b" + section + ";");
    EXPECT_EQ(Manager::GetConfig("a") + Manager::GetConfig("b") + Manager::GetConfig("c"), section + "default");

    Cloud().settings.remoteValues.Set("a", "2");
    Manager::FetchAll(true);
    EXPECT_TRUE(Ends("+"));
    EXPECT_EQ(std::exchange(heard, {}), "a2;");
    EXPECT_EQ(Manager::GetStaticValue("a"), "2");

    Cloud().settings.remoteValues.Set("a", "3");
    Cloud().Remote()->Announce({ "a" });
    EXPECT_TRUE(app->StepUntil([&] { return heard == "a3;"; }));
    EXPECT_EQ(Manager::GetStaticValue("a"), "2"); // as of the last fetch

    Restart();
    EXPECT_EQ(Manager::GetConfig("b"), section);
}

TEST(ABTestTest, ReadsTheFirstExperimentOfAText)
{
    const auto part = ABParamData::Parse(R"({"enable":true,"talvo_ab_a_name_of_thirty_letters_x":"B","talvo_ab_z":1})");
    ASSERT_TRUE(part);
    EXPECT_EQ(part->id, "ab_a_name_of_thirty_let");
    EXPECT_EQ(part->id.size(), ABParamData::PARAM_NAME_LENGTH);
    EXPECT_EQ(part->group, "B");
    EXPECT_FALSE(ABParamData::Parse(R"({"note":"talvo_ab_x"})"));
    EXPECT_FALSE(ABParamData::Parse("talvo_ab_x"));
}

} // namespace
} // namespace Talvo
