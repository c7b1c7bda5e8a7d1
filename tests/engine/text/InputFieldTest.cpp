#include "engine/text/InputField.h"
#include "engine/input/Touches.h"
#include "engine/render/Camera.h"
#include "engine/text/FontChain.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RawImage.h"
#include "support/TestApp.h"

namespace engine::test {

namespace {

class InputFieldTest : public AppTest {
protected:
    InputFieldTest()
    {
        FontChain::Use(R"({ "files": { "Latin": "/usr/share/fonts/truetype/quicksand/Quicksand-Bold.ttf",
                                       "Hebrew": "/usr/share/fonts/truetype/noto/NotoSansHebrew-Bold.ttf" },
                            "chains": { "regular": [ { "file": "Latin" }, { "file": "Hebrew" } ] } })");
        canvas = Canvas::Create();
    }

    /// A field as a template makes it: everything is there before anything runs.
    Ref<InputField> MakeField()
    {
        const Ref<Object> object = Object::Create("Field", canvas);
        object->SetActive(false);
        object->AddComponent<RawImage>();
        RectTransform::Of(object)->SetSizeDelta({ 600, 200 });
        const Ref<Object> text = Object::Create("Text", object), hint = Object::Create("Hint", object);
        text->AddComponent<Label>()->GetRectTransform().SetSizeDelta({ 560, 160 });
        hint->AddComponent<Label>()->SetText("Your advice");
        const Ref<InputField> field = object->AddComponent<InputField>();
        field->SetLabels(text->GetComponent<Label>(), hint->GetComponent<Label>());
        object->SetActive(true);
        return field;
    }
    void Type(std::string text)
    {
        TextEntry::ScriptType(std::move(text));
        Step();
    }
    void Press(Key key, int times = 1, bool shift = false, bool control = false)
    {
        for (; times > 0; --times) {
            Keys::ScriptPress({ key, shift, control });
        }
        Step();
    }

    Ref<Object> canvas;
};

} // namespace

TEST_F(InputFieldTest, TakesWhatIsTyped)
{
    const Ref<InputField> field = MakeField();
    EXPECT_TRUE(field->Placeholder()->IsEnabled());
    Touches::ScriptTap(Camera::Interface()->WorldToScreen(field->GetTransform().Position()));
    Step(2);
    ASSERT_TRUE(field->IsFocused());
    Type("Fnd");
    EXPECT_FALSE(field->Placeholder()->IsEnabled());
    Press(Key::Left, 2);
    Type("ou");
    EXPECT_EQ(field->Text(), "Found");
    Press(Key::End);
    Press(Key::Enter);
    Type("it!");
    Press(Key::Backspace);
    EXPECT_EQ(field->Text(), "Found\nit");
    Press(Key::Up);
    Press(Key::Home);
    Press(Key::Delete);
    Press(Key::Right, 2, true);
    Type("A");
    EXPECT_EQ(field->Text(), "And\nit");
}

TEST_F(InputFieldTest, KeepsReadingOrderAndShowsDrawingOrder)
{
    const Ref<InputField> field = MakeField();
    field->Focus();
    Type("\u05D0\u05D1 12");
    EXPECT_EQ(field->Text(), "\u05D0\u05D1 12");
    EXPECT_EQ(field->TextLabel()->Text(), "12 \u05D1\u05D0");
    Press(Key::Home);
    Press(Key::Left); // reading goes on to the left here
    Type("\u05D2");
    EXPECT_EQ(field->Text(), "\u05D0\u05D2\u05D1 12");
}

TEST_F(InputFieldTest, TextSetInsideTheNoticeKeepsTheCaretAndGivesNoNewNotice)
{
    const Ref<InputField> field = MakeField();
    int notices = 0;
    field->Changed().Add([&](const std::string& text) {
        ++notices;
        std::string solid = text;
        for (std::size_t i = solid.find(' '); i != std::string::npos; i = solid.find(' ')) {
            solid.replace(i, 1, "\u00A0");
        }
        field->SetText(solid);
    });
    field->Focus();
    Type("bc");
    Press(Key::Home);
    Type("a ");
    EXPECT_EQ(notices, 2);
    Type("x");
    EXPECT_EQ(field->Text(), "a\u00A0xbc");
}

TEST_F(InputFieldTest, ALongTextScrollsToTheCaret)
{
    const Ref<InputField> field = MakeField();
    const RectTransform& text = field->TextLabel()->GetRectTransform();
    field->Focus();
    const float rest = text.AnchoredPosition().y;
    Type("1\n2\n3\n4\n5\n6\n7\n8");
    EXPECT_GT(text.AnchoredPosition().y, rest + 50);
    Press(Key::A, 1, false, true);
    Press(Key::Backspace);
    EXPECT_EQ(field->Text(), "");
    EXPECT_EQ(text.AnchoredPosition().y, rest);
}

} // namespace engine::test
