#include "content/ContentTest.h"
#include "content/LevelIndependentAssets.h"
#include "core/CoroutineTools.h"
#include "engine/device/Device.h"

using namespace vistoro;
using namespace vistoro::test;

namespace {

class DownloadQueueTest : public ContentTest {
protected:
    std::shared_ptr<DownLoadTask> Task(const std::string& name, int priority = 0, int tries = 2) const
    {
        return std::make_shared<DownLoadTask>(Cached("m/StorageResources/" + name),
            "https://content.vistoro.example/files/" + name + "?generation=7&x=1", priority, name, 0, tries, false);
    }
    /// Ends with either callback, which is told.
    std::string Outcome(const std::shared_ptr<DownLoadTask>& task)
    {
        std::string outcome;
        task->OnSucceedCallBack.Add({ [&](DownLoadTask& ended) {
            EXPECT_EQ(ended.Status(), DownLoadTaskStatus::Complete);
            outcome += "succeeded";
        } });
        task->OnFailCallBack.Add({ [&](DownLoadTask& ended, const std::string& error) {
            EXPECT_EQ(ended.Status(), DownLoadTaskStatus::Fail);
            EXPECT_NE(error, "");
            outcome += "failed";
        } });
        NetworkTools::AddTask(task);
        app->StepUntil([&] { return !outcome.empty(); });
        Step(5);
        task->OnSucceedCallBack.Clear();
        task->OnFailCallBack.Clear();
        return outcome;
    }
    static std::string Names()
    {
        std::string names;
        while (const auto task = NetworkTools::GetTask()) {
            names += task->TaskID() + " ";
        }
        return names;
    }
};

} // namespace

TEST_F(DownloadQueueTest, LevelsAreServedInOrderAndHurriedTasksFirst)
{
    Begin();
    const auto a = Task("a"), b = Task("b"), c = Task("c", NetworkTools::LowPriority),
               list = Task("list", NetworkTools::SuperPriority);
    for (const auto& task : { a, b, c, list }) {
        EXPECT_TRUE(NetworkTools::AddTask(task));
    }
    EXPECT_FALSE(NetworkTools::AddTask(b));
    EXPECT_TRUE(Complained("任务已经在排队了"));
    c->MoveFirst();
    EXPECT_TRUE(NetworkTools::TryRemoveTask(a));
    EXPECT_FALSE(NetworkTools::TryRemoveTask(a));
    EXPECT_TRUE(NetworkTools::AddTask(a));
    EXPECT_EQ(Names(), "list c b a ");
}

TEST_F(DownloadQueueTest, WhatAScreenAsksForComesInItsOrder)
{
    Begin();
    const auto a = Task("a"), b = Task("b"), c = Task("c", NetworkTools::LowPriority), d = Task("d");
    for (const auto& task : { a, b, c, d }) {
        NetworkTools::AddTask(task);
    }
    NetworkTools::MoveForward(d);
    Step();
    for (const auto& task : { b, c, c, b }) { // a list may ask twice
        NetworkTools::MoveForward(task);
    }
    EXPECT_EQ(Names(), "b c d a ");
}

TEST_F(DownloadQueueTest, WhatThePlayerWaitsForStandsBehindNothingElse)
{
    const struct {
        int priority;
        bool isInAlbum;
    } cases[] = { { NetworkTools::SuperPriority, false }, { NetworkTools::HighPriority, false },
        { NetworkTools::HighPriority, true } };
    for (const auto& [priority, isInAlbum] : cases) {
        BeginOnline();
        engine::WebFaults::Hold("slow");
        const auto slow = Task("slow1", priority), next = Task("slow2", priority),
                   picture = Task("picture", NetworkTools::LowPriority);
        for (const auto& task : { slow, next, picture }) {
            Serve("files/" + task->TaskID(), "text");
            NetworkTools::AddTask(task);
            if (isInAlbum && task != picture) {
                NetworkTools::MoveForward(task, true);
            }
        }
        const auto isHere = [&] { return picture->Status() == DownLoadTaskStatus::Complete; };
        Step(10);
        EXPECT_EQ(slow->Status(), DownLoadTaskStatus::DownLoading);
        picture->MoveFirst();
        EXPECT_TRUE(app->StepUntil(isHere));
        picture->Redeploy(); // as after a failure, behind the next one
        EXPECT_TRUE(app->StepUntil(isHere));
        engine::WebFaults::Clear();
        EXPECT_TRUE(app->StepUntil([&] { return next->Status() == DownLoadTaskStatus::Complete; }));
        TakeComplaints();
    }
}

TEST_F(DownloadQueueTest, APictureThatCannotBeHadHoldsNothingUp)
{
    BeginOnline();
    const auto picture = Task("gone"), map = Task("map");
    Serve("files/map", "text");
    NetworkTools::AddTask(picture);
    picture->MoveFirst();
    EXPECT_TRUE(app->StepUntil([&] { return picture->Status() == DownLoadTaskStatus::Fail; }));
    engine::WebFaults::Hold("gone");
    picture->Redeploy(); // somebody waits for it, so this goes on for ever
    Step(10);
    EXPECT_EQ(picture->Status(), DownLoadTaskStatus::DownLoading);
    NetworkTools::AddTask(map);
    EXPECT_TRUE(app->StepUntil([&] { return map->Status() == DownLoadTaskStatus::Complete; }));
    TakeComplaints();
}

TEST_F(DownloadQueueTest, WhatThePlayerStillWaitsForAfterAFailureHasTheLineToItself)
{
    BeginOnline();
    const auto level = Task("level"), ahead = Task("ahead");
    engine::WebFaults::Fail("level");
    NetworkTools::AddTask(level);
    level->MoveFirst();
    EXPECT_TRUE(app->StepUntil([&] { return level->Status() == DownLoadTaskStatus::Fail; }));
    engine::WebFaults::Hold("level");
    level->Redeploy();
    level->MoveFirst();
    NetworkTools::AddTask(ahead);
    Step(10);
    EXPECT_EQ(level->Status(), DownLoadTaskStatus::DownLoading);
    EXPECT_EQ(ahead->Status(), DownLoadTaskStatus::LineUping);
    TakeComplaints();
}

/// However many pictures the player has looked at. The one that they have opened last comes first.
TEST_F(DownloadQueueTest, WhileTheServerIsDownAllFilesTakeTurns)
{
    BeginOnline();
    main->SetFault("", Fault::NotFound);
    fallback->SetFault("", Fault::NotFound);
    std::vector<std::shared_ptr<DownLoadTask>> pictures;
    const auto lookAt = [&](const std::string& name) {
        Serve("files/" + name, "text");
        const auto task = pictures.emplace_back(Task(name));
        task->OnFailCallBack.Add({ [](DownLoadTask& failed, const std::string&) { failed.Redeploy(); } });
        NetworkTools::AddTask(task);
        task->MoveFirst();
    };
    for (int i = 0; i < 30; ++i) {
        lookAt("picture" + std::to_string(i));
    }
    app->StepUntil([] { return false; }, 60);
    EXPECT_LE(main->Requests().size(), pictures.size() + 25) << "each once, and then one after the other";

    lookAt("last");
    main->SetFault("", Fault::None);
    EXPECT_TRUE(app->StepUntil([&] { return pictures.back()->Status() == DownLoadTaskStatus::Complete; }, 4));
    const auto isHere = [](const auto& task) { return task->Status() == DownLoadTaskStatus::Complete; };
    EXPECT_TRUE(app->StepUntil([&] { return std::ranges::all_of(pictures, isHere); }, 5));
    TakeComplaints();
}

/// A publisher may forget to upload some. They are asked for again and again while somebody looks at their places.
TEST_F(DownloadQueueTest, ManyPicturesThatCannotBeHadHoldNothingUp)
{
    BeginOnline();
    std::vector<std::shared_ptr<DownLoadTask>> pictures;
    for (int i = 0; i < 20; ++i) {
        const auto picture = pictures.emplace_back(Task("gone" + std::to_string(i)));
        picture->OnFailCallBack.Add({ [](DownLoadTask& failed, const std::string&) {
            CoroutineTools::Instance()->DelayInvoke([again = failed.shared_from_this()] { again->Redeploy(); }, 30);
        } });
        NetworkTools::AddTask(picture);
        picture->MoveFirst();
    }
    for (const char* name : { "first", "later" }) {
        const auto map = Task(name, NetworkTools::LowPriority);
        Serve("files/" + map->TaskID(), "text");
        NetworkTools::AddTask(map);
        EXPECT_TRUE(app->StepUntil([&] { return map->Status() == DownLoadTaskStatus::Complete; }, 10)) << name;
        app->StepUntil([] { return false; }, 60);
    }
    TakeComplaints();
}

TEST_F(DownloadQueueTest, BadNetworksCostATryAndNeverLeaveAFile)
{
    BeginOnline();
    const std::string content(100'000, 'x');
    const struct {
        Fault main, fallback;
        const char* outcome;
    } cases[] = {
        { Fault::None, Fault::None, "succeeded" },
        { Fault::NotFound, Fault::None, "succeeded" },
        { Fault::CutOff, Fault::None, "succeeded" },
        { Fault::ForeignPage, Fault::None, "succeeded" },
        { Fault::CutOff, Fault::CutOff, "failed" },
        { Fault::ForeignPage, Fault::ForeignPage, "failed" },
        { Fault::NotFound, Fault::NotFound, "failed" },
    };
    for (std::size_t i = 0; i < std::size(cases); ++i) {
        const std::string name = "file" + std::to_string(i);
        Serve("files/" + name, content);
        main->SetFault(name, cases[i].main);
        fallback->SetFault(name, cases[i].fallback);
        const auto task = Task(name);
        EXPECT_EQ(Outcome(task), cases[i].outcome) << name;
        const bool isThere = engine::Files::Exists(task->FilePath());
        EXPECT_EQ(isThere, std::string(cases[i].outcome) == "succeeded") << name;
        EXPECT_TRUE(!isThere || engine::Files::ReadText(task->FilePath()) == content) << name;
    }
    EXPECT_EQ(main->Requests()[1], "/files/file1?generation=7");
    EXPECT_EQ(fallback->Requests()[0], "/files/file1"); // the last try has no query
    TakeComplaints();
}

TEST_F(DownloadQueueTest, AnswersThatAreNoFileFail)
{
    BeginOnline();
    const std::pair<const char*, const char*> answers[] = { { "", "failed" },
        { "\n <!DOCTYPE html><p>Log in", "failed" }, { "<free bytes of a picture", "succeeded" } };
    for (const auto& [answer, outcome] : answers) {
        Serve("files/a", answer);
        EXPECT_EQ(Outcome(Task("a")), outcome) << answer;
    }
    TakeComplaints();
}

TEST_F(DownloadQueueTest, WhatStandsInTheFilesPlaceGivesWay)
{
    BeginOnline();
    Serve("files/a", "text");
    const auto task = Task("a");
    engine::Files::Write(task->FilePath() + "/inside", "x");
    EXPECT_EQ(Outcome(task), "succeeded");
    EXPECT_EQ(engine::Files::ReadText(task->FilePath()), "text");

    engine::Files::DeleteFolder(Cached("m"));
    engine::Files::Write(Cached("m"), "no folder");
    EXPECT_EQ(Outcome(task), "succeeded");
    EXPECT_EQ(engine::Files::ReadText(task->FilePath()), "text");
    TakeComplaints();
}

TEST_F(DownloadQueueTest, TheLastOfTheDiskIsLeftToThePlayersData)
{
    BeginOnline();
    Serve("files/a", "text");
    const auto task = Task("a");
    engine::Device::Facts().freeDisk = 40;
    EXPECT_EQ(Outcome(task), "failed");
    EXPECT_TRUE(NetworkTools::IsDiskFull());
    EXPECT_TRUE(main->Requests().empty());
    engine::Device::Facts().freeDisk = 60;
    EXPECT_FALSE(NetworkTools::IsDiskFull()) << "nobody is asked for more room than that";
    EXPECT_EQ(Outcome(task), "succeeded");
    TakeComplaints();
}

TEST_F(DownloadQueueTest, ALevelListStaysOnTheMainHost)
{
    BeginOnline();
    main->SetFault("list", Fault::NotFound);
    Serve("files/list", "text");
    const auto task = Task("list");
    task->DownLoadTaskType = DownLoadTask::EDownLoadTaskType::Configuration;
    EXPECT_EQ(Outcome(task), "failed");
    EXPECT_EQ(main->Requests().size(), 2u);
    main->SetFault("list", Fault::None);
    EXPECT_TRUE(fallback->Requests().empty());
    TakeComplaints();
}

TEST_F(DownloadQueueTest, ADeadMainHostIsReplacedByTheOther)
{
    BeginOnline();
    Serve("files/a", "text");
    const auto task = Task("a");
    main.reset();
    EXPECT_EQ(Outcome(task), "succeeded");
    TakeComplaints();
}

TEST_F(DownloadQueueTest, AFailingTaskDoesNotStopTheQueue)
{
    BeginOnline();
    Serve("files/good", "text");
    Serve("files/outside", "text");
    const auto broken = Task("good");
    broken->OnSucceedCallBack.Add({ [](DownLoadTask&) { throw engine::InvalidOperation("a listener fails"); } });
    NetworkTools::AddTask(broken);
    EXPECT_TRUE(app->StepUntil([&] { return broken->Status() == DownLoadTaskStatus::Complete; }));

    const auto outside = std::make_shared<DownLoadTask>((dataFolder / "AllLevelAssets/../PlayerData/x").string(),
        "https://content.vistoro.example/files/outside", 0, "outside", 0, 1, false);
    EXPECT_EQ(Outcome(outside), "failed");
    EXPECT_FALSE(engine::Files::Exists((dataFolder / "PlayerData/x").string()));

    const auto unusable = Task("good", 0, 1); // asks for a host anew at its last try
    const auto good = GameConfig::GetConfig<CDNConfig>();
    GameConfig::RegisterConfig(std::make_shared<CDNConfig>()); // names no hosts
    EXPECT_EQ(Outcome(unusable), "failed");
    LevelIndependentAssets file("m", "f", {});
    file.Init("https://content.vistoro.example/files/good", "");
    file.TryDownLoad();
    EXPECT_EQ(file.DownLoadProgress(), 0);
    EXPECT_TRUE(Complained("资源下载失败"));

    GameConfig::RegisterConfig(good);
    EXPECT_EQ(Outcome(Task("good")), "succeeded");
    file.TryDownLoad();
    EXPECT_TRUE(app->StepUntil([&] { return file.IsAvailable(); }));
    Step(5);
    EXPECT_TRUE(NetworkTools::DowingTasks().empty());
    TakeComplaints();
}

TEST_F(DownloadQueueTest, AGroupHasFailedWhenNothingOfItRunsAnyMore)
{
    Begin();
    for (const int running : { 1, 2 }) {
        DownLoadTasks group({ Task("a"), Task("b"), Task("c") });
        std::vector<std::string> errors;
        group.OnFailCallBack.Add(
            { [&](DownLoadTasks&, const std::vector<std::string>& messages) { errors = messages; } });
        NetworkTools::AddTasks(group);
        for (int i = 0; i < running; ++i) {
            NetworkTools::GetTask();
        }
        group.Tasks()[0]->OnFailCallBack(*group.Tasks()[0], "gone");
        EXPECT_EQ(Names(), ""); // those that waited are withdrawn
        if (running == 2) {
            EXPECT_TRUE(errors.empty());
            group.Tasks()[1]->OnSucceedCallBack(*group.Tasks()[1]);
        }
        EXPECT_EQ(errors, std::vector<std::string> { "gone" });
    }
}

TEST_F(DownloadQueueTest, EachTryGetsMoreTime)
{
    Begin();
    DownLoadTask task("f", "https://content.vistoro.example/f", 0, "f", 90, 3, false);
    std::vector<int> seconds;
    for (int tryNumber = 0; tryNumber < 3; ++tryNumber) {
        task.CreateRequest(tryNumber);
        seconds.push_back(task.Timeout());
    }
    EXPECT_EQ(seconds, (std::vector<int> { 90, 180, 540 }));
}
