#include "support/TestApp.h"
#include "support/Visitor.h"

#include "engine/app/Log.h"
#include "engine/async/MainThread.h"
#include "engine/async/Routine.h"
#include "engine/storage/Files.h"
#include "engine/storage/FolderLock.h"
#include "engine/storage/Folders.h"
#include "engine/storage/Preferences.h"
#include "engine/types/Failure.h"

#include <fstream>
#include <future>
#include <thread>

#include <csignal>
#include <fcntl.h>
#include <sched.h>
#include <sys/file.h>
#include <sys/mount.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

namespace fs = std::filesystem;

namespace engine {
namespace {

class FilesTest : public test::AppTest {
protected:
    std::string At(const std::string& name) const { return (dataFolder / name).string(); }
    std::vector<std::string> Names(const std::vector<std::string>& paths) const
    {
        std::vector<std::string> names;
        for (const std::string& path : paths) {
            names.push_back(fs::relative(path, dataFolder));
        }
        return names;
    }
};

TEST_F(FilesTest, KeepsTheOldOrTheNewTextWhenItIsKilled)
{
    const std::string path = At("deep/er/save.json");
    const std::string texts[] = { std::string(300'000, 'a'), std::string(200'000, 'b') };
    Files::Write(path, texts[0]);
    for (int round = 0; round < 40; ++round) {
        const pid_t child = fork();
        if (child == 0) {
            for (int i = 0;; ++i) {
                Files::Write(path, texts[i % 2]);
            }
        }
        std::this_thread::sleep_for(std::chrono::microseconds(500 + round * 397));
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        const std::string found = Files::ReadText(path);
        ASSERT_TRUE(found == texts[0] || found == texts[1]) << "round " << round << ": " << found.size() << " bytes";
    }
    EXPECT_EQ(Names(Files::ListFiles(At(""))), std::vector<std::string> { "deep/er/save.json" });
}

TEST_F(FilesTest, TellsOfFailuresAndKeepsTheOldFile)
{
    EXPECT_THROW(Files::ReadText(At("missing")), FileNotFound);
    EXPECT_THROW(Files::ReadText(At("")), FileFailure);
    Files::Write(At("file"), "old");
    EXPECT_THROW(Files::Write(At("file/below"), "new"), FileFailure); // a file is no folder
    Files::CreateFolder(At("folder"));
    EXPECT_THROW(Files::Write(At("folder"), "new"), FileFailure);
    EXPECT_EQ(Files::ReadText(At("file")), "old");

    Files::WriteLater(At("file/below"), "nobody waits for this one");
    Files::FinishWriting();
    EXPECT_EQ(TakeComplaints().size(), 1U);
}

TEST_F(FilesTest, WhoHearsOfAFailureMayLookAtFiles)
{
    Files::Write(At("file"), "old");
    const int listener = Log::AddListener([this](const LogLine&) { Files::ReadText(At("file")); });
    for (int i = 0; i < 200; ++i) {
        Files::WriteLater(At("file/below"), "nobody waits for this one");
        Files::FinishWriting();
    }
    Log::RemoveListener(listener);
    EXPECT_EQ(TakeComplaints().size(), 200U) << "each was told before it counted as finished";
}

TEST_F(FilesTest, TheNewestTextWins)
{
    for (int i = 0; i < 500; ++i) {
        Files::WriteLater(At("later"), std::to_string(i));
        Files::WriteLater(At(i % 2 == 0 ? "./other" : "x/../other"), std::to_string(i));
    }
    EXPECT_EQ(Files::ReadText(At("later")), "499");
    Files::WriteLater(At("other"), "older");
    Files::Write(At("other"), "newer");
    Restart();
    EXPECT_EQ(Files::ReadText(At("other")), "newer");
    EXPECT_EQ(Files::ReadText(At("later")), "499");
}

TEST_F(FilesTest, AFileThatGoesBeforeAnotherIsThereFirst)
{
    std::promise<void> end;
    const std::shared_future<void> wait = end.get_future();
    for (int i = 0; i < 64; ++i) {
        ThreadPool::Run([wait] { wait.wait(); }); // nothing is written by itself
    }
    Files::WriteLater(At("wallet"), "paid");
    Files::WriteLater(At("record"), "begins anew", At("./wallet"));
    EXPECT_FALSE(fs::exists(At("wallet")));
    Files::FinishWriting(At("record"));
    EXPECT_TRUE(fs::exists(At("wallet")));
    end.set_value();
}

Task<> SaveAndLoad(std::string path, std::string* found)
{
    const FileWrite write = Files::WriteLater(path, "text");
    co_await write;
    auto reading = Files::ReadTextLater(path);
    *found = co_await reading;
    const FileWrite failing = Files::WriteLater(path + "/below", "text");
    try {
        co_await failing;
    } catch (const FileFailure&) {
        *found += ", then a failure";
    }
}

TEST_F(FilesTest, TasksWaitForFiles)
{
    std::string found;
    const Routine routine = Start(SaveAndLoad(At("file"), &found));
    app->StepUntil([&] { return !routine.IsRunning(); });
    EXPECT_EQ(found, "text, then a failure");
}

TEST_F(FilesTest, ALockedFolderStaysEmpty)
{
    Files::WriteLater(At("records/a"), "waits");
    Files::LockFolder(At("records"));
    Files::DeleteFolder(At("records"));
    Files::WriteLater(At("records/a"), "saved at the end");
    Files::Write(At("records/b"), "saved at the end");
    Files::Write(At("records2"), "free");
    Restart();
    EXPECT_EQ(Names(Files::ListFiles(At(""))), std::vector<std::string> { "records2" });
    Files::Write(At("records/a"), "new");
    EXPECT_EQ(Files::ReadText(At("records/a")), "new");
}

TEST_F(FilesTest, DeletingForgetsWaitingWrites)
{
    for (int i = 0; i < 50; ++i) {
        Files::WriteLater(At("file"), "text");
        ASSERT_TRUE(Files::Delete(At("file"))) << "it was there for everybody who asked";
        ASSERT_FALSE(Files::Exists(At("file")));
    }
    EXPECT_FALSE(Files::Delete(At("file")));
    Restart();
    EXPECT_FALSE(Files::Exists(At("file")));
}

TEST_F(FilesTest, ListsFilesBeforeFolders)
{
    for (const char* name : { "s2/w", "b", "s1/u/v", "s1/t", "a" }) {
        Files::WriteLater(At(name), name);
    }
    using List = std::vector<std::string>;
    EXPECT_EQ(Names(Files::ListFiles(At(""))), (List { "a", "b", "s1/t", "s1/u/v", "s2/w" }));
    EXPECT_EQ(Names(Files::ListFiles(At(""), false)), (List { "a", "b" }));
    EXPECT_EQ(Names(Files::ListFolders(At(""))), (List { "s1", "s1/u", "s2" }));
    EXPECT_EQ(Names(Files::ListFolders(At(""), false)), (List { "s1", "s2" }));
    EXPECT_TRUE(Files::ListFiles(At("missing")).empty());
}

TEST_F(FilesTest, KnowsWhatLiesInside)
{
    const std::string folder = At("cache");
    Files::CreateFolder(folder + "/real");
    Files::CreateFolder(At("cache2"));
    fs::create_symlink(dataFolder, folder + "/out");
    fs::create_symlink("real", folder + "/in");
    fs::create_symlink(At("made-later"), folder + "/dangling");
    fs::create_symlink("loop", folder + "/loop");
    const std::pair<std::string, bool> cases[] = { { "file", true }, { "new/deep/file", true }, { "in/file", true },
        { "real/../file", true }, { "..file", true }, { "", false }, { ".", false }, { "..", false },
        { "../cache2/file", false }, { "new/../../file", false }, { "out/file", false }, { "out/cache/file", true },
        { "dangling/file", false }, { "dangling", false }, { "loop/file", false },
        { std::string("a\0/../../../x", 13), false } };
    for (const auto& [name, isInside] : cases) {
        EXPECT_EQ(Files::IsInside(folder + "/" + name, folder), isInside) << name;
        EXPECT_EQ(Files::IsInside(folder + "/" + name, folder + "/"), isInside) << name;
    }
}

TEST_F(FilesTest, WhatIsKeptOutlastsTheNextWrite)
{
    Files::Write(At("save"), "first");
    Files::Keep(At("save"), At("save.bad"));
    Files::Keep(At("save"), At("save.bad"));
    Files::Write(At("save"), "second");
    EXPECT_EQ(Files::ReadText(At("save.bad")), "first");
    Files::Keep(At("save"), At("save.bad"));
    EXPECT_EQ(Files::ReadText(At("save.bad")), "second");
    EXPECT_THROW(Files::Keep(At("missing"), At("save.bad")), FileNotFound);
    EXPECT_EQ(Files::ReadText(At("save.bad")), "second");
}

TEST_F(FilesTest, TheNextStartClearsAwayWhatAKilledProgramWasWriting)
{
    OutsideWork::WaitForEnd(0); // this start clears away, too
    const std::string left = At("maps/.beach.unfinished"), busy = At("maps/.reef.unfinished");
    Files::CreateFolder(At("maps"));
    std::ofstream(left) << "half a map";
    std::ofstream(busy) << "half a map";
    const int writer = open(busy.c_str(), O_WRONLY);
    ASSERT_EQ(flock(writer, LOCK_EX), 0);
    Restart();
    EXPECT_TRUE(app->StepUntil([&] { return !fs::exists(left); }));
    Files::RemoveUnfinished(At(""));
    EXPECT_TRUE(fs::exists(busy)) << "someone is writing it";
    close(writer);
}

TEST_F(FilesTest, OneProgramForEachFolder)
{
    {
        FolderLock second;
        EXPECT_FALSE(second.Take(dataFolder));
    }
    app.reset();
    FolderLock first;
    EXPECT_TRUE(first.Take(dataFolder));
    EXPECT_THROW(Restart(), InvalidOperation);
}

TEST_F(FilesTest, AFolderThatTakesNothingIsNoReasonToStop)
{
    if (!test::Visitor::IsPossible()) {
        GTEST_SKIP();
    }
    Files::Write(At("save"), "old");
    Preferences::SetInt("coins", 7);
    app.reset();
    const test::Visitor visitor(dataFolder);
    Restart();
    EXPECT_FALSE(Folders::IsLasting());
    EXPECT_EQ(Files::ReadText(At("save")), "old");
    EXPECT_THROW(Files::Write(At("save"), "new"), FileFailure);
    Preferences::SetInt("sound", 1);
    EXPECT_EQ(Preferences::GetInt("sound"), 1);
    EXPECT_EQ(TakeComplaints().size(), 1U) << "said once";
}

TEST_F(FilesTest, WhatADiskThatTakesNothingDoesNotHaveIsAsGoodAsDeleted)
{
    Files::CreateFolder(At("disk"));
    const pid_t child = fork();
    if (child == 0) {
        const auto mountDisk = [disk = At("disk")] {
            return unshare(CLONE_NEWNS) == 0 && mount(nullptr, "/", nullptr, MS_REC | MS_PRIVATE, nullptr) == 0
                && mount("disk", disk.c_str(), "tmpfs", MS_RDONLY, nullptr) == 0;
        };
        if (!mountDisk()) {
            _exit(2); // only the superuser may
        }
        try {
            _exit(Files::Delete(At("disk/file")) || Files::DeleteFolder(At("disk/folder")) ? 1 : 0);
        } catch (const Failure&) {
            _exit(1);
        }
    }
    int end = 0;
    waitpid(child, &end, 0);
    if (WEXITSTATUS(end) == 2) {
        GTEST_SKIP();
    }
    EXPECT_EQ(end, 0);
}

TEST_F(FilesTest, ThePersistentFolderIsPrivate)
{
    struct stat about { };
    Files::Write(Folders::Persistent() + "/token", "secret");
    ASSERT_EQ(stat(Folders::Persistent().c_str(), &about), 0);
    EXPECT_EQ(about.st_mode & 0777U, 0700U);
    ASSERT_EQ(stat(At("token").c_str(), &about), 0);
    EXPECT_EQ(about.st_mode & 0777U, 0600U);
    EXPECT_GT(Folders::FreeBytes(), 0);
}

} // namespace
} // namespace engine
