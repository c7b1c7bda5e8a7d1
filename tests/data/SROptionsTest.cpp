#include "data/SROptions.h"
#include "engine/console/OptionsConsole.h"
#include "support/TestApp.h"

namespace vistoro {
namespace {

using engine::OptionsConsole;

class SROptionsTest : public engine::test::AppTest { };

TEST_F(SROptionsTest, OptionsAreSetByNameAndKept)
{
    SROptions::OnStartup();
    EXPECT_TRUE(SROptions::Current().isUesEnergy());
    OptionsConsole::Call("isUesEnergy", false);
    OptionsConsole::Call("ConfigEnv", "debug");
    OptionsConsole::Call("CheatNoviceMapID", "harbour");
    OptionsConsole::Call("IsShowCoinLevel", true);
    SROptions::SetIsOpenCheat(true);
    EXPECT_TRUE(SROptions::Current().IsShowCoinLevel);

    Step(2, 1); // records are written every second
    Restart();
    EXPECT_TRUE(SROptions::IsOpenCheat());
    EXPECT_FALSE(SROptions::Current().isUesEnergy());
    EXPECT_EQ(SROptions::Current().ConfigEnv(), SROptions::CheatEnv::debug);
    EXPECT_EQ(SROptions::cheatNoviceMapID(), "harbour");
    EXPECT_FALSE(SROptions::Current().IsShowCoinLevel); // only for one run
}

TEST_F(SROptionsTest, ClosedAnnouncementsHideTheOtherSwitch)
{
    SROptions::OnStartup();
    OptionsConsole::Call("CheatClosePrognostic", true);
    OptionsConsole::Call("CheatEnableShowAllPrognosticLevel", true);
    EXPECT_FALSE(SROptions::Current().CheatEnableShowAllPrognosticLevel());
    OptionsConsole::Call("CheatClosePrognostic", false);
    EXPECT_FALSE(SROptions::Current().CheatEnableShowAllPrognosticLevel());
}

} // namespace
} // namespace vistoro
