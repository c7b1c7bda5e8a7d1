#include "engine/text/Label.h"
#include "engine/text/FontChain.h"
#include "engine/text/Letters.h"
#include "engine/ui/Canvas.h"
#include "support/TestApp.h"

namespace engine::test {

namespace {

class LabelTest : public AppTest {
protected:
    LabelTest()
    {
        FontChain::Use(R"({
            "files": { "Latin": "/usr/share/fonts/truetype/quicksand/Quicksand-Bold.ttf",
                       "Arabic": "/usr/share/fonts/truetype/noto/NotoSansArabic-Bold.ttf",
                       "Thai": "/usr/share/fonts/truetype/noto/NotoSansThai-Bold.ttf" },
            "chains": { "regular": [ { "file": "Latin" }, { "file": "Arabic" }, { "file": "Thai" } ],
                        "bold": [ { "file": "Latin" } ] } })");
        const Ref<Object> object = Object::Create("Label", Canvas::Create());
        label = object->AddComponent<Label>();
        label->SetFontName("regular");
        label->SetFontSize(40);
        Resize(2000, 400);
    }
    void Resize(float width, float height) { label->GetRectTransform().SetSizeDelta({ width, height }); }
    float Width(std::string text)
    {
        label->SetText(std::move(text));
        return label->PreferredSize().x;
    }
    /// What stands on each line, read off the places of the letters.
    std::vector<std::string> Lines(const std::string& text)
    {
        label->SetText(text);
        std::vector<std::string> lines;
        const auto places = label->LetterPlaces();
        const std::u32string letters = ToLetters(text);
        for (std::size_t i = 0; i < letters.size(); ++i) {
            lines.resize(std::max<std::size_t>(lines.size(), static_cast<std::size_t>(places[i].line) + 1));
            lines[static_cast<std::size_t>(places[i].line)] += FromLetters(letters.substr(i, 1));
        }
        return lines;
    }

    Ref<Label> label;
};

using Strings = std::vector<std::string>;

} // namespace

TEST_F(LabelTest, MeasuresAtOnce)
{
    const float one = Width("Found");
    EXPECT_GT(one, 80);
    EXPECT_LT(one, 160);
    const float height = label->PreferredSize().y;
    EXPECT_EQ(Width("<color=red>Fou</color><b></b>nd"), one);
    EXPECT_GT(Width("<size=80>Found</size>"), 1.9f * one);
    label->SetText("Found\nFound\nFound");
    EXPECT_EQ(label->PreferredSize().y, 3 * height);
    label->SetFontSize(20);
    EXPECT_NEAR(label->PreferredSize().x, one / 2, 1);
}

TEST_F(LabelTest, BreaksLines)
{
    Resize(Width("the old harbour"), 400);
    EXPECT_EQ(Lines("the old harbour"), (Strings { "the old harbour" }));
    EXPECT_EQ(Lines("the old harbours"), (Strings { "the old ", "harbours" }));
    EXPECT_EQ(Lines("the old\u00A0harbours"), (Strings { "the ", "old\u00A0harbours" }));
    EXPECT_EQ(Lines("one\n\ntwo"), (Strings { "one\n", "\n", "two" }));
    Resize(Width("aaaa") + 1, 400);
    EXPECT_EQ(Lines("aaaaaaaaa"), (Strings { "aaaa", "aaaa", "a" }));
    label->SetWraps(false);
    EXPECT_EQ(Lines("aaaa aaaa"), (Strings { "aaaa aaaa" }));
}

TEST_F(LabelTest, CentredTextsLeaveNoWordAlone)
{
    Resize(Width("one two six ten"), 400);
    label->SetAlignment(TextAlignment::Left);
    EXPECT_EQ(Lines("one two six ten day"), (Strings { "one two six ten ", "day" }));
    label->SetAlignment(TextAlignment::Center);
    EXPECT_EQ(Lines("one two six ten day"), (Strings { "one two ", "six ten day" }));
}

TEST_F(LabelTest, BreaksThaiBetweenWords)
{
    const std::string search = "\u0E04\u0E49\u0E19\u0E2B\u0E32", things = "\u0E2A\u0E34\u0E48\u0E07\u0E02\u0E2D\u0E07";
    Resize(Width(search + things) - 10, 400);
    EXPECT_EQ(Lines(search + things), (Strings { search, things }));
}

TEST_F(LabelTest, BreaksJapaneseBetweenPhrases)
{
    const std::string ads = "広告も", gone = "ずっとなくなります。";
    Resize(Width(ads + gone) - 10, 400);
    EXPECT_EQ(Lines(ads + gone), (Strings { ads, gone }));

    const std::string something = "何か", found = "見つけたよ"; // ICU's dictionary would split the verb
    Resize(Width(something + found) - 10, 400);
    EXPECT_EQ(Lines(something + found), (Strings { something, found }));
}

TEST_F(LabelTest, FillsLinesFromTheEndWhenTheTextRunsLeft)
{
    // Drawing order: what is read first stands last.
    const std::string first = "\u0627\u0628\u062A\u062B", last = "\u062C\u062D";
    Resize(Width("12 " + first), 400);
    EXPECT_EQ(Lines(last + " 12 " + first), (Strings { "12 " + first, last + " " }));
}

TEST_F(LabelTest, JoinsLettersOfAStoredReversedText)
{
    const auto separately = Width("\u0628") * 3;
    EXPECT_LT(Width("\u0628\u0628\u0628"), separately * 0.8f)
        << "three joined letters are narrower than three single ones";
}

TEST_F(LabelTest, BestFitKeepsTheTextInItsFrame)
{
    label->SetBestFit(true);
    label->SetBestFitSizes(10, 60);
    label->SetText("Search the whole picture");
    Resize(2000, 400);
    EXPECT_EQ(label->ShownFontSize(), 60);
    Resize(200, 60);
    const float fitting = label->ShownFontSize();
    EXPECT_GT(fitting, 10);
    EXPECT_LT(fitting, 60);
    label->SetBestFit(false);
    label->SetFontSize(fitting);
    EXPECT_LE(label->PreferredHeight(200), 60);
    label->SetFontSize(fitting + 1);
    EXPECT_GT(label->PreferredHeight(200), 60);
}

TEST_F(LabelTest, KeepsEmptyPlacesAndTellsWhereTheyAre)
{
    label->SetAlignment(TextAlignment::Left);
    label->SetText("<quad material=1 size=0030 width=2.000 />ab <quad size=30 width=1 />");
    const std::vector<Vector2> corners = label->PlaceCorners();
    ASSERT_EQ(corners.size(), 2u);
    EXPECT_NEAR(corners[0].x, -1000, 0.01f);
    EXPECT_NEAR(corners[1].x, -1000 + 60 + label->LetterPlaces()[3].right - label->LetterPlaces()[1].left, 0.01f);
    EXPECT_EQ(corners[0].y, corners[1].y);
}

TEST_F(LabelTest, ShowsWhatIsNoTagAsWritten)
{
    const float plain = Width("a");
    for (const char* text : { "<i>a", "a</b>", "<color=nocolour>a", "<size=x>a", "<b", "a < b > c" }) {
        EXPECT_GT(Width(text), plain * 1.5f) << text;
    }
    for (const char* text :
        { "<color=\"#12345678\">a</color>", "<color=orange>a", "<b>a</b>", "<size=\"40\">a</size>" }) {
        EXPECT_NEAR(Width(text), plain, 1) << text;
    }
}

} // namespace engine::test
