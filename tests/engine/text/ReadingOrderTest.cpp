#include "engine/text/ReadingOrder.h"
#include "engine/text/Letters.h"

#include <gtest/gtest.h>

namespace engine {

namespace {

struct TurnCase {
    const char* what;
    const char* read; ///< as people read it
    const char* drawn; ///< the letters from left to right
};

// The Hebrew and Arabic letters here stand one by one, so that no editor turns the lines round.
const TurnCase TurnCases[] = {
    { "a Hebrew word", "\u05D0\u05D1\u05D2", "\u05D2\u05D1\u05D0" },
    { "two words", "\u05D0\u05D1 \u05D2\u05D3", "\u05D3\u05D2 \u05D1\u05D0" },
    { "a number keeps its digits", "\u0628\u062A 250 \u062B", "\u062B 250 \u062A\u0628" },
    { "a time and a grouped number", "\u05D0 12:30 \u05D1 1,500", "1,500 \u05D1 12:30 \u05D0" },
    { "Latin words keep their order", "\u05D0 Google Play \u05D1", "\u05D1 Google Play \u05D0" },
    { "a text without such letters stays", "Vistoro 2!", "Vistoro 2!" },
    { "lines stay in place", "\u05D0\u05D1\n\u05D2\u05D3", "\u05D1\u05D0\n\u05D3\u05D2" },
    { "the end of a sentence is on the left", "\u05D0\u05D1!", "!\u05D1\u05D0" },
    { "brackets open towards their text", "\u05D0 (\u05D1) \u05D2", "\u05D2 (\u05D1) \u05D0" },
    { "marks come before their letter", "\u05D0\u05B8\u05D1", "\u05D1\u05B8\u05D0" },

    { "placeholders", "\u0628 {0} \u062A #0# \u062B", "\u062B #0# \u062A {0} \u0628" },
    { "placeholders that are replaced together", "\u0628 {0}/{1} \u062A #0/0#", "#0/0# \u062A {0}/{1} \u0628" },
    { "a placeholder with words", "\u0628 {Daily Finds} \u062A", "\u062A {Daily Finds} \u0628" },
    { "an image", "[icon_AD3] \u0628\u062A", "\u062A\u0628 [icon_AD3]" },
    { "placeholders that open and close something keep their order", "\u0628\u062A{color_start}\u062B\u062C{color_end}",
        "\u062A\u0628{color_start}\u062C\u062B{color_end}" },

    { "a coloured word", "\u0628 <color=#FF0000>\u062A\u062B</color> \u062C",
        "\u062C <color=#FF0000>\u062B\u062A</color> \u0628" },
    { "a coloured number at the end", "\u0628 <b><color=red>15</color></b>", "<b><color=red>15</color></b> \u0628" },
    { "tags in tags", "<b>\u0628 <color=red>\u062A</color></b> \u062B",
        "\u062B <b><color=red>\u062A</color> \u0628</b>" },
    { "a pair that the new order tears apart", "\u05D0 <b>ab \u05D1</b> \u05D2", "\u05D2 <b>\u05D1 ab</b> \u05D0" },
    { "a pair over two lines", "<b>\u05D0\u05D1\n\u05D2</b>\u05D3", "<b>\u05D1\u05D0</b>\n\u05D3<b>\u05D2</b>" },
    { "an empty place", "\u0628 <quad size=30 width=2 /> \u062A", "\u062A <quad size=30 width=2 /> \u0628" },
    { "an unknown tag is text", "a <i>b", "a <i>b" },
    { "nothing", "", "" },
};

} // namespace

TEST(ReadingOrder, TurnsTextsIntoDrawingOrder)
{
    for (const TurnCase& turn : TurnCases) {
        EXPECT_EQ(ToDrawingOrder(std::string_view(turn.read)), turn.drawn) << turn.what;
    }
}

TEST(ReadingOrder, KnowsWhereTypedLettersAreDrawn)
{
    const TypedOrder order = ToDrawingOrder(std::u32string_view(U"ab\n\u05D0\u05D1 12"));
    EXPECT_EQ(order.letters, U"ab\n12 \u05D1\u05D0");
    EXPECT_EQ(order.typedPlace, (std::vector { 0, 1, 2, 6, 7, 5, 4, 3 }));
    EXPECT_EQ(order.runsLeft, (std::vector { false, false, false, false, false, true, true, true }));
}

TEST(ReadingOrder, KeepsTypedLettersOutsideTheFirstPlane)
{
    const TypedOrder order = ToDrawingOrder(std::u32string_view(U"\u05D0\U0001F600\u05D1"));
    EXPECT_EQ(order.letters, U"\u05D1\U0001F600\u05D0");
}

} // namespace engine
