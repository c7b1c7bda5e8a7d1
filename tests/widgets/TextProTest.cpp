#include "widgets/TextPro.h"
#include "Game.h"
#include "engine/types/Type.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "support/ViewTest.h"
#include "widgets/TextProQuad.h"

namespace vistoro {
namespace {

using engine::Object;
using engine::Ref;

class Counter : public engine::Component {
public:
    static void Describe(engine::Type<Counter>& type)
    {
        type.Base<Component>();
        type.Operation("One", &Counter::One);
        type.Operation("Ten", &Counter::Ten);
    }
    void One() { ++count; }
    void Ten() { count += 10; }
    int count = 0;
};

/// Coins are 128 units large, and half of that at this size of letters.
class TextProTest : public engine::test::ViewTest {
protected:
    TextProTest()
    {
        RegisterGameTypes();
        engine::TypeRegistry::Register<Counter>();
        object = Make(R"({ "name": "Text", "rect": { "size": [900, 200] }, "components": [
            { "type": "TextPro", "size": 30, "text": "[coin] 250", "alignment": "Left" }, { "type": "Counter" },
            { "type": "TextProQuad", "spriteDict": { "coin": "icons/coin" }, "eventDict": { "one": ["Text:One"], "ten": ["Text:Ten"] } }
            ] })");
        text = object->GetComponent<TextPro>();
        tags = object->GetComponent<TextProQuad>();
    }
    void Lay()
    {
        engine::Mesh mesh;
        text->BuildMesh(mesh);
    }

    Ref<Object> object;
    Ref<TextPro> text;
    Ref<TextProQuad> tags;
};

TEST_F(TextProTest, PicturesStandInThePlacesOfTheirTags)
{
    EXPECT_EQ(text->Text(), "<quad material=1 size=0064 width=1.000 /> 250");
    Lay();
    ASSERT_EQ(object->ChildCount(), 1);
    const engine::Rect coin = AreaOf(object->Child(0));
    EXPECT_EQ(coin.Size(), engine::Vector2(64, 64));
    EXPECT_NEAR(coin.x, -450, 1);
    EXPECT_NEAR(coin.Center().y, 0, 20);

    tags->SetTextProText("5 [coin] or [gem] or [ coin ]");
    EXPECT_EQ(tags->OriginalText(), "5 [coin] or [gem] or [ coin ]");
    EXPECT_NE(text->Text().find(" or [gem] or <quad"), std::string::npos);
    Lay();
    ASSERT_EQ(object->ChildCount(), 2);
    EXPECT_GT(AreaOf(object->Child(0)).x, -450);
    EXPECT_GT(AreaOf(object->Child(1)).x, AreaOf(object->Child(0)).Right() + 60);

    tags->SetTextProText("none");
    EXPECT_EQ(text->Text(), "none");
    EXPECT_FALSE(object->Child(0)->IsActive());
}

TEST_F(TextProTest, ATapDoesWhatThePresentTextSays)
{
    tags->SetTextProText("[coin,one]");
    tags->SetTextProText("[coin, ten]");
    Lay();
    Tap(object->Child(0));
    EXPECT_EQ(object->GetComponent<Counter>()->count, 10);

    tags->SetTextProText("[coin,nothing]");
    const auto complaints = TakeComplaints();
    ASSERT_EQ(complaints.size(), 1u);
    EXPECT_NE(complaints[0].find("cannot found the Sprite(coin) event = nothing."), std::string::npos);
    EXPECT_TRUE(object->Child(0)->IsActive());
    Tap(object->Child(0));
    EXPECT_EQ(object->GetComponent<Counter>()->count, 10);
}

} // namespace
} // namespace vistoro
