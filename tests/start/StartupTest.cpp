#include "content/NetworkTools.h"
#include "core/CoreEvents.h"
#include "core/DialogView.h"
#include "core/EventMgr.h"
#include "core/GameForegroundCheck.h"
#include "core/MusicManager.h"
#include "core/ViewMgr.h"
#include "data/GameGlobalData.h"
#include "data/PlayerDataMgr.h"
#include "engine/assets/BundleWriter.h"
#include "engine/audio/AudioSource.h"
#include "engine/input/Touches.h"
#include "engine/net/Network.h"
#include "engine/render/Camera.h"
#include "engine/scene/Template.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "engine/ui/RawImage.h"
#include "home/BackgroundView.h"
#include "home/maps/LevelItem.h"
#include "home/settings/SettingView.h"
#include "hud/LevelPauseView.h"
#include "level/LevelManager.h"
#include "level/LoadingView.h"
#include "modes/findit/LevelView.h"
#include "sdk/outside/LocalCloudBackend.h"
#include "start/GameManager.h"
#include "start/SplashScene.h"
#include "support/FullDisk.h"
#include "support/GameApp.h"
#include "support/Visitor.h"

#include <algorithm>

using namespace vistoro;

namespace {

class StartupTest : public vistoro::test::GameApp {
protected:
    StartupTest()
    {
        logged = engine::Log::AddListener([this](const engine::LogLine& line) {
            const std::lock_guard lock(mutex);
            lines.push_back(line.text);
        });
    }
    ~StartupTest() override { engine::Log::RemoveListener(logged); }

    /// Where the first line with this text stands, or -1.
    int LineOf(std::string_view text)
    {
        const std::lock_guard lock(mutex);
        const auto found = std::find_if(
            lines.begin(), lines.end(), [&](const std::string& line) { return line.find(text) != line.npos; });
        return found == lines.end() ? -1 : static_cast<int>(found - lines.begin());
    }
    static bool IsMusicOn()
    {
        const auto source = MusicManager::Instance()->GetComponent<engine::AudioSource>();
        return source && source->IsPlaying() && source->Clip()->Name() == "bg";
    }

    /// From now on the game reads this copy, whose files a test may replace.
    std::filesystem::path CopyContent()
    {
        const std::filesystem::path content = dataFolder / "content";
        std::filesystem::create_directory(content);
        for (const auto& file : std::filesystem::directory_iterator(options.contentFolder)) {
            std::filesystem::create_symlink(file.path(), content / file.path().filename());
        }
        options.contentFolder = content.string();
        return content;
    }
    /// Puts a bundle in front of the shipped ones whose templates take the place of theirs.
    void ReplaceTemplates(const std::vector<std::pair<std::string, std::string>>& templates)
    {
        const std::filesystem::path content = CopyContent();
        engine::BundleWriter bundle("broken");
        for (const auto& [name, text] : templates) {
            bundle.AddText(engine::AssetType::Template, name, text);
        }
        engine::Files::Write((content / "broken.bundle").string(), bundle.Finish());
        engine::Json catalogue = engine::Json::Parse(ReadData("content/catalogue.json"));
        engine::Json::List& bundles = catalogue.Find("bundles")->EditItems();
        bundles.insert(bundles.begin(), "broken.bundle");
        std::filesystem::remove(content / "catalogue.json");
        WriteData("content/catalogue.json", catalogue.Print());
    }

private:
    std::mutex mutex;
    std::vector<std::string> lines;
    int logged = 0;
};

} // namespace

TEST_F(StartupTest, ANewPlayerReachesTheFirstMapBehindAnHonestBar)
{
    isNewPlayer = true;
    Start();
    std::vector<std::string> percentages;
    // Looks at the bar in every frame until the level's screen shows.
    const auto isPlaying = [&] {
        const auto bar = engine::Scenes::FindObject("Splash/Progress/Label");
        if (bar) {
            const std::string text = bar->GetComponent<engine::Label>()->Text();
            const bool isReady = ViewMgr::InstanceExists() && ViewMgr::Instance()->IsCacheFinish();
            EXPECT_TRUE(isReady || std::stoi(text) <= 90) << text;
            percentages.push_back(text);
        }
        return ViewMgr::InstanceExists() && ViewMgr::Instance()->IsViewShow<LevelView>();
    };
    ASSERT_TRUE(app->StepUntil(isPlaying));
    EXPECT_NE(std::find(percentages.begin(), percentages.end(), "44%"), percentages.end()) << "it moves";
    EXPECT_EQ(percentages.back(), "100%");
    Step(60);
    EXPECT_FALSE(engine::Scenes::FindObject("Splash"));
    EXPECT_TRUE(IsMusicOn());
    EXPECT_FALSE(GameManager::Instance()->IsOldPlayer);
    EXPECT_FALSE(GameGlobalData::LocalData().IsFirstEnterTheGame());
    EXPECT_NE(ReadData("PlayerData/Data.json").find("hawaii"), std::string::npos) << "the first map is open";
    TakeComplaints();

    // What runs in which order, by what it leaves in the log.
    const int order[] = { LineOf("进入splash时间->"), LineOf("[Quality] ramSize="), LineOf("进入game场景时间->"),
        LineOf("[TalvoCallback][OnFirebaseReady]") };
    EXPECT_TRUE(std::is_sorted(std::begin(order), std::end(order))) << testing::PrintToString(order);
    EXPECT_GE(order[0], 0);

    EventMgr::Instance().Raise(EventCacheNextMap(ELevelType::Find_It, "hawaii"));
    const auto& waiting = NetworkTools::DictionaryTasks().at(NetworkTools::HighPriority);
    const auto map =
        std::ranges::find_if(waiting, [](const auto& task) { return task->TaskID().ends_with("-MapAsset"); });
    ASSERT_NE(map, waiting.end());
    EXPECT_EQ((*map)->TaskID(), "newyork-MapAsset") << "before those that the player may choose instead";

    GameGlobalData::LocalData().SetHavePassedNoviceGuidance(true);
    ViewMgr::Instance()->ShowView<LevelPauseView>();
    Step(30);
    EventMgr::Instance().Raise(GameQuitEvent());
    ASSERT_TRUE(StepToHome());
    const engine::Ref<LevelItem> card = ViewMgr::Instance()->GetView<BackgroundView>()->GetLevelItem("hawaii");
    EXPECT_TRUE(card->GetObject().Find("Content/Picture/Thumbnail")->GetComponent<engine::RawImage>()->GetTexture());
}

TEST_F(StartupTest, AFirstMapThatCannotBeOpenedLeadsHome)
{
    isNewPlayer = true;
    std::filesystem::remove(CopyContent() / "Android");
    for (const char* file : { "MapAsset", "SceneAsset", "AdapterAsset" }) {
        WriteData(std::string("content/Android/hawaii/") + file, "damaged");
    }
    Start();
    ASSERT_TRUE(StepToHome());
    Step(60);
    EXPECT_EQ(LineOf("首次进入游戏"), -1) << "the files were there";
    EXPECT_FALSE(ViewMgr::DisableBack()) << "the back key works again";
    EXPECT_FALSE(ViewMgr::Instance()->IsViewShow<LoadingView>());
    EXPECT_FALSE(engine::Scenes::FindObject("Splash"));
    TakeComplaints();
}

TEST_F(StartupTest, AnOldPlayerWithoutLocalDataGoesHome)
{
    isNewPlayer = true; // as far as the device knows
    WriteData("PlayerData/Data.json", R"({ "Coin": 70 })");
    Start();
    ASSERT_TRUE(StepToHome());
    EXPECT_TRUE(GameManager::Instance()->IsOldPlayer);
    EXPECT_EQ(LineOf("首次进入游戏"), -1) << "the first map was not tried";
    EXPECT_TRUE(GameGlobalData::LocalData().IsFirstEnterTheGame());
    EXPECT_TRUE(IsMusicOn());
}

TEST_F(StartupTest, TapsOnTheSplashScreenOpenNothingAtHome)
{
    Start();
    ASSERT_TRUE(StepToHome());
    const auto tapSettings = [this] {
        const auto button = ViewMgr::Instance()->GetView<BackgroundView>()->GetObject().Find("Safe/Header/Settings");
        Step();
        engine::Touches::ScriptTap(engine::Camera::Interface()->WorldToScreen(button->GetTransform().Position()));
        Step(40);
        return ViewMgr::Instance()->IsViewShow<SettingView>();
    };
    EXPECT_FALSE(tapSettings());
    EXPECT_TRUE(tapSettings());
}

TEST_F(StartupTest, DamagedFilesDoNotKeepAnyoneOut)
{
    const char* const files[] = { "PlayerData/Data.json", "GameGlobalData/LocalData.json", "MusicSettingData",
        "quality_config.json", "NativeData/PopupWindowData.json" };
    for (const char* file : files) {
        WriteData(file, "{ \"IsMusicMute\": tru");
    }
    Start();
    ASSERT_TRUE(StepToHome());
    EXPECT_TRUE(IsMusicOn());
    EXPECT_FALSE(MusicManager::Instance()->isMusicMute);
    EXPECT_GE(TakeFaults().size(), 4u);
    EXPECT_FALSE(ReadData("PlayerData/Data.json.bad").empty()) << "someone may still want to repair it";
}

TEST_F(StartupTest, ABrokenViewKeepsNobodyWaiting)
{
    ReplaceTemplates({ { "Views/LoadingView", R"({ "name": "NoView" })" }, { "Views/TipView", "damaged" } });
    Start();
    EXPECT_TRUE(StepToHome());
    EXPECT_NE(LineOf("TipView"), -1) << "someone has to hear of it";
    TakeComplaints();
}

TEST_F(StartupTest, ABrokenHomeScreenDoesNotLeaveTheSplashScreenUp)
{
    ReplaceTemplates({ { "Views/BackgroundView", "damaged" } });
    Start();
    EXPECT_TRUE(app->StepUntil([] { return ViewMgr::InstanceExists() && !engine::Scenes::FindObject("Splash"); }));
    EXPECT_TRUE(IsMusicOn());
    TakeComplaints();
}

TEST_F(StartupTest, AnUnknownFirstMapIsReplacedByTheFirstFreeOne)
{
    isNewPlayer = true;
    options.beforeFirstScene = [before = options.beforeFirstScene] {
        engine::Preferences::SetBool("cheatEnableTestNoviceMap", true);
        engine::Preferences::SetText("cheatNoviceMapID", "nowhere");
        before();
    };
    Start();
    ASSERT_TRUE(
        app->StepUntil([] { return ViewMgr::InstanceExists() && ViewMgr::Instance()->IsViewShow<LevelView>(); }));
    EXPECT_NE(LineOf("配置没有nowhere包内地图配置"), -1);
    EXPECT_EQ(LevelManager::Instance()->currentMapID(), "hawaii");
    TakeComplaints();
}

TEST_F(StartupTest, ADiskThatRefusesThePlayersDataDoesNotEither)
{
    WriteData("PlayerData", "a file where the folder should be");
    Start();
    EXPECT_TRUE(StepToHome());
    app.reset(); // it tries to save until the end
    engine::Files::FinishWriting();
    EXPECT_FALSE(TakeFaults().empty());
}

TEST_F(StartupTest, TheGamesSceneIsTriedUntilItLoads)
{
    options.firstScene.clear();
    Start();
    const auto source = engine::KeepAsset(std::make_unique<engine::Template>(engine::Json::Parse(
        R"({ "name": "First", "components": [ { "type": "SplashScene", "gameScene": "Missing" } ] })")));
    const auto splash = engine::Instantiate(source)->GetComponent<SplashScene>();
    Step(30);
    const auto failures = TakeComplaints();
    EXPECT_GT(failures.size(), 3u) << "again and again";
    EXPECT_LT(failures.size(), 40u) << "with frames in between";

    for (const engine::Field& field : engine::TypeOf<SplashScene>().OwnFields()) {
        const std::string key = "Game";
        field.Set(splash.Get(), &key);
    }
    EXPECT_TRUE(StepToHome());
    TakeComplaints();
}

TEST_F(StartupTest, TheGameNoticesThePlayersReturn)
{
    Start();
    ASSERT_TRUE(StepToHome());
    TakeComplaints();
    struct Listener : engine::Tracked {
        void OnForeground(const GameForegroundEvent&) { ++returns; }
        int returns = 0;
    } listener;
    EventMgr::Instance().AddListener<GameForegroundEvent>({ &listener, &Listener::OnForeground });
    app->SetFocus(false);
    EXPECT_FALSE(GameForegroundCheck::Instance()->IsForeground());
    EXPECT_EQ(listener.returns, 0);
    app->SetFocus(true);
    EXPECT_TRUE(GameForegroundCheck::Instance()->IsForeground());
    EXPECT_EQ(listener.returns, 1);
}

TEST_F(StartupTest, EachChangeOfTheNetworkIsToldOnce)
{
    using engine::Network, engine::Reachability;
    const auto told = [] {
        std::string values;
        for (const engine::Json& entry : Talvo::LocalCloudBackend::Instance().analytics.Entries()) {
            const std::string text = entry.Print();
            if (text.find("net_connection") != text.npos) {
                values += text.find("true") != text.npos ? "+" : "-";
            }
        }
        return values;
    };
    options.beforeFirstScene = [before = options.beforeFirstScene] {
        Network::SetReachability(Reachability::Local);
        before();
    };
    Start();
    ASSERT_TRUE(StepToHome());
    ASSERT_TRUE(app->StepUntil([this] { return LineOf("OnFirebaseReady") >= 0; }));
    Step(3, 10.1);
    EXPECT_EQ(told(), "") << "nothing has changed";
    Network::SetReachability(Reachability::None);
    Step(3, 10.1);
    Network::SetReachability(Reachability::Carrier);
    Step(3, 10.1);
    EXPECT_EQ(told(), "-+");
    TakeComplaints();
}

TEST_F(StartupTest, OnAFullDiskThePlayerIsAskedToo)
{
    Start();
    ASSERT_TRUE(StepToHome());
    PlayerDataMgr::Instance().SetCoin(70);
    app.reset();
    {
        const engine::test::FullDisk disk;
        Start();
        ASSERT_TRUE(StepToHome());
        EXPECT_EQ(PlayerDataMgr::Instance().Coin(), 70);
        EXPECT_TRUE(app->StepUntil([] { return ViewMgr::Instance()->IsViewShow<DialogView>(); }));
        PlayerDataMgr::Instance().SetCoin(80);
        Step(10);
    }
    Step(120); // there is room again, and nothing was lost
    app.reset();
    TakeComplaints();
    EXPECT_NE(ReadData("PlayerData/Data.json").find("\"Coin\": 80"), std::string::npos);
}

TEST_F(StartupTest, WhereNothingCanBeSavedThePlayerIsAskedOnceAndPlaysOn)
{
    if (!engine::test::Visitor::IsPossible() || !engine::test::Visitor::Reaches(engine::test::ContentFolder())) {
        GTEST_SKIP();
    }
    WriteData(
        "Outside/cloud.json", R"({ "userId": "me" })"); // nothing is downloaded, which would not find a place either
    Start();
    ASSERT_TRUE(StepToHome());
    PlayerDataMgr::Instance().SetCoin(70);
    app.reset();
    engine::Files::FinishWriting();
    TakeComplaints();
    WriteData("MusicSettingData_RELEASE.data", "of an old version");

    const engine::test::Visitor visitor(dataFolder);
    Start();
    ASSERT_TRUE(StepToHome());
    EXPECT_EQ(PlayerDataMgr::Instance().Coin(), 70);
    EXPECT_TRUE(IsMusicOn()) << "what can't be cleared away harms nobody";
    EXPECT_TRUE(app->StepUntil([] { return ViewMgr::Instance()->IsViewShow<DialogView>(); }));
    ViewMgr::Instance()->CloseView<DialogView>();
    TakeFaults();
    PlayerDataMgr::Instance().SetCoin(80);
    Step(300);
    EXPECT_FALSE(ViewMgr::Instance()->IsViewShow<DialogView>());
    for (const std::string& line : TakeFaults()) {
        EXPECT_EQ(line.find("write"), line.npos) << line;
    }
    app.reset();
}
