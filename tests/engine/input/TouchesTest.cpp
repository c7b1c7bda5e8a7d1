#include "support/TestApp.h"

#include "engine/input/Keys.h"
#include "engine/input/TextEntry.h"
#include "engine/input/Touches.h"
#include "engine/render/Screen.h"
#include "engine/types/Type.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"

namespace engine {
namespace {

class TouchesTest : public test::AppTest {
protected:
    TouchesTest() { Screen::SetWindowSize(1080, 1920); }

    using Phases = std::vector<TouchPhase>;
    /// Steps until no finger is left and tells what the first one did.
    Phases Watch()
    {
        Phases phases;
        for (Step(); !Touches::All().empty(); Step()) {
            phases.push_back(Touches::All().front().phase);
        }
        return phases;
    }
};

TEST_F(TouchesTest, AFingerFromDownToUp)
{
    Touches::ScriptDown({ 100, 200 });
    Step();
    ASSERT_EQ(Touches::All().size(), 1u);
    EXPECT_EQ(Touches::All()[0].phase, TouchPhase::Began);
    EXPECT_TRUE(Touches::PointerWentDown());
    Touches::ScriptMove({ 130, 200 });
    Touches::ScriptMove({ 140, 190 });
    Step();
    EXPECT_EQ(Touches::All()[0].phase, TouchPhase::Moved);
    EXPECT_EQ(Touches::All()[0].movement, Vector2(40, -10));
    EXPECT_FALSE(Touches::PointerWentDown());
    Step();
    EXPECT_EQ(Touches::All()[0].phase, TouchPhase::Held);
    Touches::ScriptUp();
    EXPECT_FALSE(Touches::PointerWasReleased());
    Step();
    EXPECT_EQ(Touches::All()[0].phase, TouchPhase::Ended);
    EXPECT_TRUE(Touches::PointerWasReleased());
    Step();
    EXPECT_TRUE(Touches::All().empty());
    EXPECT_FALSE(Touches::PointerWasReleased());
    EXPECT_EQ(Touches::PointerPosition(), Vector2(140, 190));
}

TEST_F(TouchesTest, WhatHappensBetweenTwoFramesIsNotLost)
{
    using enum TouchPhase;
    Touches::ScriptTap({ 10, 10 });
    EXPECT_EQ(Watch(), Phases { Ended });
    // A further down of the same finger waits for the next frame.
    Touches::ScriptTap({ 10, 10 });
    Touches::ScriptTap({ 10, 10 });
    EXPECT_EQ(Watch(), (Phases { Ended, Ended }));
    // A flick must be seen to move, or it would find the item that it ends on.
    Touches::ScriptDown({ 10, 10 });
    Touches::ScriptMove({ 400, 10 });
    Touches::ScriptUp();
    Touches::ScriptMove({ 700, 10 }); // a mouse goes on without its button
    EXPECT_EQ(Watch(), (Phases { Began, Moved, Ended }));
    EXPECT_EQ(Touches::PointerPosition(), Vector2(400, 10));
}

TEST_F(TouchesTest, FingersKeepTheirOrderAndTheFirstOneIsThePointer)
{
    Touches::ScriptDown({ 10, 10 }, 5);
    Touches::ScriptDown({ 20, 20 }, 2);
    Step();
    ASSERT_EQ(Touches::All().size(), 2u);
    EXPECT_EQ(Touches::All()[0].finger, 5);
    EXPECT_EQ(Touches::All()[1].finger, 2);
    EXPECT_EQ(Touches::PointerPosition(), Vector2(10, 10));
    Touches::ScriptUp(2);
    Step();
    EXPECT_FALSE(Touches::PointerWasReleased());
    Touches::ScriptUp(5);
    Step();
    EXPECT_TRUE(Touches::PointerWasReleased());
    EXPECT_EQ(Touches::All().size(), 1u);
}

TEST_F(TouchesTest, OverTheInterfaceHoldsForTheWholeFrame)
{
    const Ref<Object> dialog = Object::Create("Dialog", Canvas::Create());
    dialog->AddComponent<Image>();
    const Vector2 onDialog = Screen::Size() / 2, beside = onDialog + Vector2 { 200, 0 };
    Touches::ScriptDown(onDialog, 0);
    Touches::ScriptDown(beside, 1);
    Step();
    EXPECT_TRUE(Touches::IsOverInterface(0));
    EXPECT_FALSE(Touches::IsOverInterface(1));
    Destroy(dialog); // its button has closed it
    EXPECT_TRUE(Touches::IsOverInterface(0));
    Step();
    EXPECT_FALSE(Touches::IsOverInterface(0));
}

TEST_F(TouchesTest, TheWheelSpreadsTwoFingersThatNeverCountAsThePointer)
{
    const auto distance = [] { return (Touches::All().at(1).position - Touches::All().at(0).position).Length(); };
    Touches::ScriptWheel({ 300, 900 }, 2);
    Step(2);
    ASSERT_EQ(Touches::All().size(), 2u);
    const float start = distance();
    EXPECT_EQ(Touches::All()[0].phase, TouchPhase::Began);
    EXPECT_EQ(Touches::All()[1].phase, TouchPhase::Began);
    EXPECT_FALSE(Touches::PointerWentDown());
    Step();
    EXPECT_EQ(Touches::All()[0].phase, TouchPhase::Moved);
    EXPECT_GT(distance(), start + 10);
    const Vector2 middle = (Touches::All()[0].position + Touches::All()[1].position) / 2;
    EXPECT_EQ(middle, Vector2(300, 900));

    // They end together, and a finger that comes meanwhile waits for it.
    Touches::ScriptDown({ 10, 10 });
    Step();
    ASSERT_EQ(Touches::All().size(), 2u);
    EXPECT_EQ(Touches::All()[0].phase, TouchPhase::Ended);
    EXPECT_EQ(Touches::All()[1].phase, TouchPhase::Ended);
    Step();
    ASSERT_EQ(Touches::All().size(), 1u);
    EXPECT_TRUE(Touches::PointerWentDown());
    Touches::ScriptUp();
    Step();

    Touches::ScriptWheel({ 300, 900 }, -30); // far more than two fingers can close
    EXPECT_TRUE(app->StepUntil([&] { return Touches::All().size() == 2 && distance() < start; }, 1));
    EXPECT_TRUE(app->StepUntil([] { return Touches::All().empty(); }, 1));
}

TEST_F(TouchesTest, ReleasingAllEndsFingersThatHaveOnlyJustComeToo)
{
    Touches::ScriptDown({ 10, 10 }, 0);
    Step();
    Touches::ScriptDown({ 20, 20 }, 1);
    Touches::ReleaseAll();
    Step(2);
    EXPECT_TRUE(Touches::All().empty());
}

/// Writes down what is typed.
class Notebook : public Component, public TextReceiver {
public:
    static void Describe(Type<Notebook>& type) { type.Base<Component>(); }
    void OnText(std::string_view utf8) override { text += utf8; }
    void OnEditKey(const KeyPress& press) override { text += press.key == Key::Backspace ? "<" : "?"; }
    void OnTextEntryEnd() override { text += "."; }
    std::string text;
};

TEST_F(TouchesTest, TypingGoesToTheFocusedFieldAndBackLeavesItFirst)
{
    const Ref<Notebook> field = Object::Create("Field", Canvas::Create())->AddComponent<Notebook>();
    const auto type = [&] {
        TextEntry::ScriptType("a");
        Keys::ScriptPress(Key::Backspace);
        TextEntry::ScriptType("ü");
        Step();
    };
    type();
    EXPECT_EQ(field->text, "");
    EXPECT_TRUE(Keys::WentDown(Key::Backspace));

    TextEntry::Begin(field);
    type();
    EXPECT_EQ(field->text, "a<ü");
    EXPECT_FALSE(Keys::WentDown(Key::Backspace));
    Keys::ScriptPress(Key::Back);
    Step();
    EXPECT_EQ(field->text, "a<ü.");
    EXPECT_FALSE(Keys::WentDown(Key::Back));
    Keys::ScriptPress(Key::Back);
    Step();
    EXPECT_TRUE(Keys::WentDown(Key::Back));

    TextEntry::Begin(field);
    Touches::ScriptTap({ 5, 5 });
    Step();
    EXPECT_FALSE(TextEntry::Receiver());
    EXPECT_EQ(field->text, "a<ü..");
}

} // namespace
} // namespace engine
