#include "data/DataTest.h"

#include <chrono>
#include <csignal>
#include <random>
#include <thread>

#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

using namespace vistoro;

namespace {

constexpr const char* FolderVariable = "VISTORO_KILLED_GAME";

class SavingWhileKilledTest : public vistoro::test::DataTest {
protected:
    /// Another process that plays `DISABLED_PlaysUntilItIsKilled` in this test's folder.
    pid_t StartGame() const
    {
        const std::string folder = std::string(FolderVariable) + "=" + dataFolder.string();
        std::vector<char*> variables;
        for (char** variable = environ; *variable != nullptr; ++variable) {
            if (!std::string_view(*variable).starts_with("GTEST_")) {
                variables.push_back(*variable);
            }
        }
        variables.push_back(const_cast<char*>(folder.c_str()));
        variables.push_back(nullptr);
        const char* arguments[] = { "game_tests", "--gtest_also_run_disabled_tests",
            "--gtest_filter=SavingWhileKilledTest.DISABLED_*", nullptr };
        pid_t process = 0;
        posix_spawn(&process, "/proc/self/exe", nullptr, nullptr, const_cast<char**>(arguments), variables.data());
        return process;
    }
};

/// All values that change together, so that half a state shows.
void PlayOn(PlayerData& player)
{
    ++player.Coin;
    player.TimerCount = player.BatteryCount = player.Coin;
    for (int map = 0; map < 100; ++map) {
        player.PlayerMapInfos["map" + std::to_string(map)].mainPass = player.Coin;
    }
}

} // namespace

TEST_F(SavingWhileKilledTest, DISABLED_PlaysUntilItIsKilled)
{
    app.reset();
    std::filesystem::remove_all(dataFolder); // unused here, and nobody clears it away after a kill
    engine::AppOptions options;
    options.dataFolder = std::getenv(FolderVariable);
    options.contentFolder = engine::test::ContentFolder();
    options.hasWindow = options.draws = false;
    Run(options);
    while (true) {
        Change(&PlayOn);
        Step();
    }
}

TEST_F(SavingWhileKilledTest, EveryMomentLeavesAWholeState)
{
    const std::string file = PlayerDataMgr::JsonPath();
    app.reset(); // one game for each folder
    std::mt19937 random(7);
    int latest = 0;
    for (int round = 0; round < 12 || (latest <= 1 && round < 200); ++round) { // a busy machine plays slowly
        engine::Files::Delete(file);
        const pid_t game = StartGame();
        while (!std::filesystem::exists(file)) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        std::this_thread::sleep_for(std::chrono::microseconds(random() % 60'000));
        kill(game, SIGKILL);
        waitpid(game, nullptr, 0);

        const auto player = SerializeTools::JsonStringToObj<PlayerData>(engine::Files::ReadText(file));
        EXPECT_GT(player.Coin, 0);
        EXPECT_EQ(player.TimerCount, player.Coin);
        ASSERT_EQ(player.PlayerMapInfos.size(), 100u);
        for (const auto& [map, info] : player.PlayerMapInfos) {
            ASSERT_EQ(info.mainPass, player.Coin) << map;
        }
        latest = std::max(latest, player.Coin);
    }
    EXPECT_GT(latest, 1) << "it was killed before it could play";
}
