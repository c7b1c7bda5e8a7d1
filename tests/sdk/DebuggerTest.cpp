#include "engine/console/InfoPages.h"
#include "engine/device/Device.h"
#include "sdk/TalvoSDK.h"
#include "support/GameApp.h"

namespace Talvo {
namespace {

class DebuggerTest : public vistoro::test::GameApp { };

TEST_F(DebuggerTest, ASystemPropertyOpensTheAdsAtTheStartOfThisGameOnly)
{
    for (const char* wanted : { "com.talvo.vistoro", "com.talvo.Vistoro" }) {
        WriteData(
            "device.json", std::string(R"({ "systemProperties": { "talvosdk.engine.dbg": ")") + wanted + "\" } }");
        Start();
        ASSERT_TRUE(app->StepUntil(&TalvoSDK::IsServiceReady));
        EXPECT_EQ(engine::InfoPages::IsVisible(), std::string_view(wanted) == "com.talvo.vistoro");
    }
    TakeFaults();
}

class DebuggerRowsTest : public engine::test::AppTest { };

TEST_F(DebuggerRowsTest, PagesOpenOnceThereAreRows)
{
    TalvoDebugger& debugger = TalvoDebugger::Instance();
    debugger.ShowPage();
    EXPECT_FALSE(engine::InfoPages::IsVisible()); // there is nothing to see
    debugger.AddOption("Shop/Price", "5 coins")->AddCopyButton();
    debugger.ShowPage("Shop");
    EXPECT_TRUE(engine::InfoPages::IsVisible());
    debugger.ShowPage("Fair");
    EXPECT_TRUE(Complained("Tab [Fair] not found!"));
}

} // namespace
} // namespace Talvo
