#include "data/AllConfigManager.h"
#include "data/PlayerDataMgr.h"
#include "data/SROptions.h"
#include "engine/console/ConsoleState.h"
#include "engine/console/OptionsConsole.h"
#include "engine/types/Failure.h"
#include "engine/types/ValueType.h"
#include "home/BackgroundView.h"
#include "modes/events/EventsLevelsDataMgr.h"
#include "support/LevelApp.h"

#include <algorithm>

namespace vistoro {
namespace {

using engine::Json;
using engine::OptionsConsole;

/// Another value of the option's kind.
Json Other(const engine::ConsoleOption& option)
{
    using Kind = engine::ValueType::Kind;
    switch (option.field->type->GetKind()) {
    case Kind::Bool:
        return Json(!option.value.ToBool());
    case Kind::Integer:
        return Json(option.value.ToInteger() + 1);
    case Kind::Number:
        return Json(option.value.ToNumber() + 1);
    case Kind::Enum: {
        const auto members = option.field->type->EnumMembers();
        return Json(members[option.value.ToInteger() == members.back().second ? 0 : members.size() - 1].second);
    }
    default:
        return Json("other");
    }
}

class DeveloperOptionsTest : public test::LevelApp {
protected:
    /// Whatever the option has opened is closed again.
    void GoBackHome()
    {
        for (int i = 0; i < 10 && ViewMgr::GetTopView() != ViewMgr::Instance()->GetView<BackgroundView>(); ++i) {
            ViewMgr::GetTopView()->CloseSelf();
            Step(30);
        }
    }
};

TEST_F(DeveloperOptionsTest, EveryOptionCanBeReadSetAndPressed)
{
    BeginAtHome();
    EventsLevelsDataMgr::Instance().Initialize();
    ASSERT_TRUE(app->StepUntil([] { return EventsLevelsDataMgr::Instance().Initialized(); }));

    constexpr const char* Quitting[] = { "DebugClearData", "DebugClearLevelData" };
    constexpr const char* ForLevels[] = { "ShowEventsAllTre", "ShowEventsAllTreCircle",
        "ApplyContinuousTaskFindCount" };
    const auto isAmong = [](const auto& names, const std::string& name) {
        return std::ranges::find(names, name) != std::end(names);
    };
    for (const auto& option : engine::PerRun<engine::ConsoleState>().options) {
        SCOPED_TRACE(option->name);
        if (option->field != nullptr) {
            const Json before = OptionsConsole::Read(option->name);
            if (!option->field->readOnly) {
                const Json other = Other(*option);
                OptionsConsole::Call(option->name, other);
                EXPECT_EQ(OptionsConsole::Read(option->name), other);
                OptionsConsole::Call(option->name, before);
                EXPECT_EQ(OptionsConsole::Read(option->name), before);
            }
        } else if (isAmong(ForLevels, option->name)) {
            EXPECT_THROW(OptionsConsole::Call(option->name), engine::InvalidOperation);
        } else if (!isAmong(Quitting, option->name)) {
            OptionsConsole::Call(option->name);
            Step(30);
            GoBackHome();
        }
        const std::vector<std::string> faults = TakeFaults();
        EXPECT_TRUE(faults.empty() || option->name == "SplashCheckInfo") << faults.front();
    }
}

TEST_F(DeveloperOptionsTest, AWipedPlayerNeverComesBack)
{
    BeginAtHome();
    OptionsConsole::Call("UnlockMap");
    OptionsConsole::Call("Coin", 5000);
    OptionsConsole::Call("PassLevel", 3);
    OptionsConsole::Call("DebugClearData");
    PlayerDataMgr::Instance().AddCoin("late", 1); // the game goes on to the end of its frame
    Step();

    WriteData("PlayerData/Data.json", "damaged");
    Start();
    ASSERT_TRUE(StepToHome());
    TakeFaults();
    EXPECT_EQ(PlayerDataMgr::Instance().Coin(), 1);
    EXPECT_FALSE(PlayerDataMgr::Instance().playerData->IsMapPassed(ELevelType::Find_It, "hawaii"));
    EXPECT_EQ(OptionsConsole::Read("PassLevel"), Json(0));
}

TEST_F(DeveloperOptionsTest, SwitchesAreKeptButActOnlyForDevelopers)
{
    BeginAtHome();
    OptionsConsole::Call("ConfigEnv", "debug");
    OptionsConsole::Call("IsShowCoinLevel", true);
    OptionsConsole::Call("CheatClosePrognostic", true);
    OptionsConsole::Call("CheatEnableShowAllPrognosticLevel", true);
    EXPECT_EQ(OptionsConsole::Read("CheatEnableShowAllPrognosticLevel"), Json(false)); // all maps are open already
    EXPECT_FALSE(AllConfigManager::IsDebug());
    Step(2, 1); // records are written every second

    Start();
    SROptions::SetIsOpenCheat(true);
    ASSERT_TRUE(StepToHome());
    EXPECT_TRUE(AllConfigManager::IsDebug());
    EXPECT_EQ(OptionsConsole::Read("IsShowCoinLevel"), Json(false)); // only for one run
    OptionsConsole::Call("ConfigEnv", "release");
}

} // namespace
} // namespace vistoro
