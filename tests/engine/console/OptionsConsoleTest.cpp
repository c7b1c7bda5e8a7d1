#include "engine/console/OptionsConsole.h"

#include "engine/console/ConsoleState.h"
#include "engine/console/InfoPages.h"
#include "engine/console/Overlay.h"
#include "engine/console/SampleOptions.h"
#include "engine/input/Keys.h"
#include "engine/input/TextEntry.h"
#include "engine/input/Touches.h"
#include "engine/render/Painter.h"
#include "engine/render/Screen.h"
#include "engine/types/Failure.h"
#include "support/TestApp.h"

#include <algorithm>

namespace engine {
namespace {

struct OneSwitch {
    bool isOn = false;
    bool isBroken = false;
    bool IsOn() const { return isOn; }
    void SetOn(bool value)
    {
        if (isBroken) {
            throw InvalidOperation("broken");
        }
        isOn = value;
    }
    static void Describe(Type<OneSwitch>& type) { type.Property("Switch", &OneSwitch::IsOn, &OneSwitch::SetOn); }
};

class OptionsConsoleTest : public test::AppTest {
protected:
    /// In units of a screen 1080 wide, from the top left.
    void Tap(float x, float y)
    {
        const float unit = Screen::Size().x / 1080;
        Touches::ScriptTap({ x * unit, Screen::Size().y - y * unit });
        Step(3);
    }
    void TapFirstRow() { Tap(540, 334); }
};

TEST_F(OptionsConsoleTest, OptionsAreCalledByName)
{
    const auto options = std::make_shared<test::SampleOptions>();
    OptionsConsole::Register(options);
    OptionsConsole::Call("coins", 500);
    OptionsConsole::Call("unlocksAll", "true"); // as scripts write it
    OptionsConsole::Call("weather", "Snow");
    OptionsConsole::Call("Reward");
    EXPECT_EQ(options->coins, 500);
    EXPECT_TRUE(options->unlocksAll);
    EXPECT_EQ(options->weather, test::Weather::Snow);
    EXPECT_EQ(options->rewards, 1);
    EXPECT_EQ(OptionsConsole::Read("Doubled"), Json(1000));
    EXPECT_THROW(OptionsConsole::Call("Doubled", 1), InvalidOperation);
    EXPECT_THROW(OptionsConsole::Call("coins", "many"), FormatFailure);
    EXPECT_THROW(OptionsConsole::Call("Coins"), KeyNotFound);
}

TEST_F(OptionsConsoleTest, ListsByCategoryThenSortThenDeclaration)
{
    OptionsConsole::Register(std::make_shared<test::SampleOptions>());
    std::string order;
    for (const auto& option : PerRun<ConsoleState>().options) {
        order += option->name + " ";
    }
    EXPECT_EQ(order, "Version speed large unlocksAll map weather Reward coins Doubled style ");
}

TEST_F(OptionsConsoleTest, ReadsValuesWhenItOpensOrWhenTheyAreAnnounced)
{
    const auto options = std::make_shared<test::SampleOptions>();
    OptionsConsole::Register(options);
    OptionsConsole::Initialise({});
    const auto shown = [](std::string_view name) {
        const auto& all = PerRun<ConsoleState>().options;
        return (*std::ranges::find_if(all, [&](const auto& option) { return option->name == name; }))->value;
    };
    options->coins = 1;
    OptionsConsole::Show();
    EXPECT_EQ(shown("coins"), Json(1));
    options->coins = 2;
    EXPECT_EQ(shown("coins"), Json(1));
    OptionsConsole::Announce("coins");
    EXPECT_EQ(shown("coins"), Json(2));
}

TEST_F(OptionsConsoleTest, KeepsTouchesAndKeysFromTheGame)
{
    Draw({ 270, 480 });
    const auto options = std::make_shared<OneSwitch>();
    OptionsConsole::Register(options);
    OptionsConsole::Initialise({});
    std::string notices;
    OptionsConsole::VisibilityChanged().Add([&](bool isVisible) { notices += isVisible ? "shown " : "hidden "; });

    Touches::ScriptDown({ 100, 100 });
    Step();
    ASSERT_EQ(Touches::All().size(), 1U);
    OptionsConsole::ShowOptions();
    bool hasEnded = false;
    for (int i = 0; i < 4; ++i) {
        Step();
        hasEnded |= Touches::PointerWasReleased();
    }
    EXPECT_TRUE(hasEnded); // or the game would wait for it forever

    TapFirstRow();
    EXPECT_TRUE(options->isOn);
    Touches::ScriptDown({ 100, 100 });
    Keys::ScriptPress(Key::Enter);
    Step();
    EXPECT_TRUE(Touches::All().empty());
    EXPECT_FALSE(Touches::IsPointerDown());
    EXPECT_FALSE(Keys::WentDown(Key::Enter));
    Touches::ScriptUp();
    Step();

    options->isBroken = true;
    TapFirstRow();
    EXPECT_TRUE(options->isOn);
    EXPECT_EQ(TakeComplaints(), std::vector<std::string> { "broken" });

    Keys::ScriptPress(Key::Back);
    Step();
    EXPECT_FALSE(OptionsConsole::IsVisible());
    EXPECT_FALSE(Keys::WentDown(Key::Back));
    EXPECT_EQ(notices, "shown hidden ");
    Keys::ScriptPress(Key::Back);
    Touches::ScriptDown({ 100, 100 });
    Step();
    EXPECT_TRUE(Keys::WentDown(Key::Back));
    EXPECT_EQ(Touches::All().size(), 1U);
}

TEST_F(OptionsConsoleTest, AsksForTheCodeEachTime)
{
    Draw({ 270, 480 });
    const auto options = std::make_shared<OneSwitch>();
    OptionsConsole::Register(options);
    OptionsConsole::Initialise("2580");
    const auto enter = [this](std::string digits) {
        TextEntry::ScriptType(std::move(digits));
        Step(2);
        const bool before = OptionsConsole::Read("Switch").ToBool();
        TapFirstRow();
        return OptionsConsole::Read("Switch").ToBool() != before;
    };
    for (int round = 0; round < 2; ++round) {
        OptionsConsole::ShowOptions();
        EXPECT_FALSE(enter(""));
        EXPECT_FALSE(enter("2581"));
        EXPECT_FALSE(enter("258"));
        EXPECT_TRUE(enter("0"));
        OptionsConsole::Hide();
    }
    EXPECT_THROW(OptionsConsole::Initialise("secret"), ArgumentFailure);
}

TEST_F(OptionsConsoleTest, InfoPagesCallTheirButtons)
{
    Draw({ 270, 480 });
    std::string log;
    InfoPages::Show({ { "Info", {} }, { "Ads", { { "Panel", "text", { { "Show", [&] { log += "pressed "; } } } } } } },
        "Ads", [&] { log += "closed "; });
    Step(2);
    Tap(930, 334);
    Tap(990, 88);
    EXPECT_EQ(log, "pressed closed ");
    EXPECT_FALSE(InfoPages::IsVisible());
}

TEST_F(OptionsConsoleTest, ATextLineLastsOneFrame)
{
    Draw({ 270, 480 });
    const auto yellowIn = [](int top, int bottom) {
        const Pixels picture = Painter::Capture();
        int count = 0;
        for (int i = top * picture.width; i < bottom * picture.width; ++i) {
            count += picture.rgba[i * 4] > 120 && picture.rgba[i * 4 + 1] > 120 && picture.rgba[i * 4 + 2] < 50;
        }
        return count;
    };
    Overlay::ShowText("AD Time:12.30", { 0, 100, 200, 100 }, 20, { 1, 1, 0, 1 });
    Step();
    EXPECT_GT(yellowIn(100, 125), 50);
    EXPECT_EQ(yellowIn(0, 100) + yellowIn(125, 480), 0);
    Step();
    EXPECT_EQ(yellowIn(0, 480), 0);
}

} // namespace
} // namespace engine
