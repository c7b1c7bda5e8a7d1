#include "support/FullDisk.h"
#include "support/TestApp.h"

#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"

#include <cmath>
#include <limits>

#include <csignal>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

namespace engine {
namespace {

class PreferencesTest : public test::AppTest { };

TEST_F(PreferencesTest, KeepsEveryKindOverARestart)
{
    const std::string text("Grüße, \"海滩\"\n\0 and more", 29);
    Preferences::SetInt("int", -7);
    Preferences::SetInt64("int64", std::numeric_limits<std::int64_t>::max());
    Preferences::SetDouble("double", 0.1);
    Preferences::SetDouble("whole double", 2);
    Preferences::SetDouble("nan", NAN);
    Preferences::SetBool("bool", true);
    Preferences::SetText("text", text);
    Preferences::SetText("'; DROP TABLE preferences; --", "a key like any other");
    Preferences::SetText("gone", "x");
    Preferences::Delete("gone");
    for (int run = 0; run < 2; ++run) {
        EXPECT_EQ(Preferences::GetInt("int"), -7);
        EXPECT_EQ(Preferences::GetInt64("int64"), std::numeric_limits<std::int64_t>::max());
        EXPECT_EQ(Preferences::GetInt("int64", 5), 5); // does not fit
        EXPECT_EQ(Preferences::GetDouble("double"), 0.1);
        EXPECT_EQ(Preferences::GetDouble("whole double"), 2.0);
        EXPECT_TRUE(std::isnan(Preferences::GetDouble("nan")));
        EXPECT_TRUE(Preferences::GetBool("bool"));
        EXPECT_EQ(Preferences::GetText("text"), text);
        EXPECT_EQ(Preferences::GetInt("text", 3), 3);
        EXPECT_EQ(Preferences::GetText("'; DROP TABLE preferences; --"), "a key like any other");
        EXPECT_FALSE(Preferences::Has("gone"));
        EXPECT_EQ(Preferences::GetText("gone", "missing"), "missing");
        Restart();
    }
    Preferences::DeleteAll();
    Restart();
    EXPECT_FALSE(Preferences::Has("text"));
}

TEST_F(PreferencesTest, OnlyTheOwnerReadsTheFile)
{
    Preferences::SetText("token", "secret");
    int files = 0;
    for (const auto& entry : std::filesystem::directory_iterator(dataFolder)) {
        struct stat about { };
        ASSERT_EQ(stat(entry.path().c_str(), &about), 0);
        EXPECT_EQ(about.st_mode & 077U, 0U) << entry.path();
        ++files;
    }
    EXPECT_GT(files, 1); // the write-ahead log too
}

TEST_F(PreferencesTest, ADamagedFileIsSetAside)
{
    const std::string path = (dataFolder / "Preferences.db").string();
    for (int i = 0; i < 500; ++i) {
        Preferences::SetText("key" + std::to_string(i), std::string(100, 'x'));
    }
    app.reset();
    const std::string sound = Files::ReadText(path);
    const std::string middleGone = sound.substr(0, 5000) + std::string(20'000, '\xA5') + sound.substr(25'000);
    const std::string damages[] = { "no database at all, but long enough to look at it twice", sound.substr(0, 9000),
        middleGone };
    for (const std::string& damage : damages) {
        Files::Write(path, damage);
        Restart();
        EXPECT_EQ(Preferences::GetText("key1", "missing"), "missing");
        EXPECT_EQ(TakeComplaints().size(), 1U);
        Preferences::SetInt("new", 1);
        Restart();
        EXPECT_EQ(Preferences::GetInt("new"), 1);
        EXPECT_EQ(Files::ReadText(path + ".damaged"), damage);
        app.reset();
    }
}

TEST_F(PreferencesTest, AFolderInTheFilesPlaceGivesWay)
{
    for (int times = 0; times < 2; ++times) { // the second one finds the first one aside
        app.reset();
        std::filesystem::remove(dataFolder / "Preferences.db");
        std::filesystem::create_directories(dataFolder / "Preferences.db/inner");
        Restart();
        Preferences::SetInt("visits", 2);
        Restart();
        EXPECT_EQ(Preferences::GetInt("visits"), 2);
        EXPECT_EQ(TakeComplaints().size(), 1U);
        const std::filesystem::file_status aside = std::filesystem::status(dataFolder / "Preferences.db.damaged");
        EXPECT_NE(aside.permissions() & std::filesystem::perms::owner_exec, std::filesystem::perms::none)
            << "its owner can't clear it away";
    }
}

TEST_F(PreferencesTest, OnAFullDiskTheyAreAllThereAndWhatChangesIsSavedLater)
{
    Preferences::SetText("user", "me");
    Preferences::SetInt("visits", 1);
    app.reset();
    {
        const test::FullDisk disk;
        Restart();
        EXPECT_EQ(Preferences::GetText("user"), "me");
        Preferences::SetInt("visits", 2);
        Preferences::Delete("user");
        EXPECT_EQ(Preferences::GetInt("visits"), 2);
        EXPECT_EQ(TakeComplaints().size(), 1U);
    }
    Preferences::SetInt("new", 3);
    Restart();
    EXPECT_EQ(Preferences::GetInt("visits"), 2);
    EXPECT_EQ(Preferences::GetInt("new"), 3);
    EXPECT_FALSE(Preferences::Has("user"));
}

TEST(PreferencesCrashTest, ASetValueSurvivesACrashInTheNextLine)
{
    std::string folder = (std::filesystem::temp_directory_path() / "vistoro-test-XXXXXX").string();
    ASSERT_NE(mkdtemp(folder.data()), nullptr);
    AppOptions options;
    options.dataFolder = folder;
    options.hasWindow = options.draws = false;
    for (int round = 1; round <= 5; ++round) {
        const pid_t child = fork();
        if (child == 0) {
            const App app(options);
            Preferences::SetInt("coins", Preferences::GetInt("coins") + 1);
            kill(getpid(), SIGKILL);
        }
        waitpid(child, nullptr, 0);
    }
    {
        const App app(options);
        EXPECT_EQ(Preferences::GetInt("coins"), 5);
    }
    std::filesystem::remove_all(folder);
}

} // namespace
} // namespace engine
