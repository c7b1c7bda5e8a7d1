#include "core/CoreEvents.h"
#include "core/EventMgr.h"
#include "data/NativeDataManager.h"
#include "data/PlayerIAPPayData.h"
#include "store/GigBagData.h"
#include "store/GigBagManager.h"
#include "store/StoreTest.h"

#include <csignal>
#include <random>
#include <thread>

#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

using namespace vistoro;
using Talvo::TalvoSDK;

namespace {

constexpr const char* FolderVariable = "VISTORO_KILLED_GAME";
constexpr const char* StepVariable = "VISTORO_KILLED_AT";
constexpr const char* Bag = "iapc_giftpack_099"; // one of each prop

class BuyingWhileKilledTest : public test::StoreTest {
protected:
    /// Another process that buys one gift bag after the other, until it is killed: at this step by itself,
    /// or from outside when there is none.
    pid_t StartGame(const std::string& step) const
    {
        std::vector<std::string> variables { FolderVariable + ("=" + dataFolder.string()),
            StepVariable + ("=" + step) };
        for (char** variable = environ; *variable != nullptr; ++variable) {
            if (!std::string_view(*variable).starts_with("GTEST_")) {
                variables.emplace_back(*variable);
            }
        }
        std::vector<char*> list;
        for (std::string& variable : variables) {
            list.push_back(variable.data());
        }
        list.push_back(nullptr);
        const char* arguments[] = { "game_tests", "--gtest_also_run_disabled_tests",
            "--gtest_filter=BuyingWhileKilledTest.DISABLED_*", nullptr };
        pid_t process = 0;
        posix_spawn(&process, "/proc/self/exe", nullptr, nullptr, const_cast<char**>(arguments), list.data());
        return process;
    }
    static void ExpectAllOnce()
    {
        const auto& paid = Store().Purchases();
        const int count = static_cast<int>(paid.size());
        EXPECT_EQ(Manager().CompassCount(), count);
        EXPECT_EQ(Player().GrantedPurchases.size(), paid.size());
        EXPECT_EQ(NativeDataManager::GetNativeData<GigBagManagerData>()->buyCount, count);
        EXPECT_EQ(NativeDataManager::GetNativeData<PlayerIAPPayData>()->payList.size(), paid.size());
        EXPECT_TRUE(std::all_of(paid.begin(), paid.end(), [](const auto& one) { return one.isConfirmed; }));
    }
};

} // namespace

TEST_F(BuyingWhileKilledTest, DISABLED_BuysUntilItIsKilled)
{
    std::filesystem::remove_all(dataFolder);
    dataFolder = std::getenv(FolderVariable);
    settings.answerSeconds = 0;
    Open();
    Change([](PlayerData& player) { player.PlayerMapInfos["a"].mainPass = 1; }); // or there are no gift bags
    GigBagManager::Instance().IsShowBag();
    engine::Files::FinishWriting();
    const auto dieAt = [](std::string_view step, bool isWritten = false) {
        if (step == std::getenv(StepVariable)) {
            if (isWritten) { // the disk has got all of it
                engine::Files::FinishWriting();
            }
            raise(SIGKILL);
        }
    };
    // From the tap to the thanks.
    TalvoSDK::Callbacks().IAP.OnPurchaseStart.Add([=](const std::string&) { dieAt("asked"); });
    EventMgr::Instance().AddListener<CompassCountChangedEvent>([=](const auto&) { dieAt("half given"); });
    EventMgr::Instance().AddListener<GigBuyEvent>([=](const auto&) { dieAt("bag counted", true); });
    EventMgr::Instance().AddListener<EventIAPSuccess>([=](const auto&) { dieAt("given"); });
    TalvoSDK::Callbacks().IAP.OnPurchaseEnd.Add([=](const std::string&, bool) { dieAt("ended"); });
    while (true) {
        Buy(Bag, [=](const std::string&) { dieAt("thanked"); });
        dieAt("confirmed");
    }
}

TEST_F(BuyingWhileKilledTest, NothingIsLostAndNothingGivenTwice)
{
    app.reset(); // one game for each folder
    std::mt19937 random(7);
    const std::string steps[] = { "asked", "half given", "bag counted", "given", "ended", "thanked", "confirmed" };
    const std::filesystem::path bought = dataFolder / "Outside/purchases.json";
    for (std::size_t round = 0; round < 2 * std::size(steps); ++round) {
        const bool isByChance = round >= std::size(steps);
        const pid_t game = StartGame(isByChance ? "" : steps[round]);
        if (isByChance) {
            const auto before = std::filesystem::last_write_time(bought);
            while (std::filesystem::last_write_time(bought) == before) {
                std::this_thread::sleep_for(std::chrono::milliseconds(1));
            }
            std::this_thread::sleep_for(std::chrono::microseconds(random() % 100'000));
            kill(game, SIGKILL);
        }
        int status = 0;
        waitpid(game, &status, 0);
        ASSERT_TRUE(WIFSIGNALED(status)) << "the game ended by itself";
        Open();
        ExpectAllOnce();
        ASSERT_FALSE(HasFailure()) << (isByChance ? "killed by chance" : steps[round]);
        app.reset();
    }
    Open();
    EXPECT_GE(Store().Purchases().size(), std::size(steps));
}
