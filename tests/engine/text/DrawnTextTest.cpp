#include "engine/render/Painter.h"
#include "engine/text/Label.h"
#include "engine/text/ReadingOrder.h"
#include "engine/ui/Canvas.h"
#include "support/TestApp.h"

namespace engine::test {

namespace {

/// Looks at the pixels of a label with the shipped fonts.
class DrawnTextTest : public AppTest {
protected:
    DrawnTextTest()
    {
        Draw({ 540, 960 });
        const Ref<Object> object = Object::Create("Label", Canvas::Create());
        label = object->AddComponent<Label>();
        label->SetFontName("bold");
        label->SetFontSize(54);
        label->GetRectTransform().SetSizeDelta({ 860, 140 });
    }

    /// The rectangle that holds all pixels of about this colour, in pixels from the top left.
    Rect Ink(const Color& color)
    {
        Step(3); // until the label counts as being at rest
        const Pixels picture = Painter::Capture();
        int left = picture.width, top = picture.height, right = 0, bottom = 0;
        for (int y = 0; y < picture.height; ++y) {
            for (int x = 0; x < picture.width; ++x) {
                const std::uint8_t* pixel = &picture.rgba[(static_cast<std::size_t>(y) * picture.width + x) * 4];
                const bool matches = std::abs(pixel[0] - color.r * 255) + std::abs(pixel[1] - color.g * 255)
                        + std::abs(pixel[2] - color.b * 255)
                    < 30;
                if (matches) {
                    left = std::min(left, x), right = std::max(right, x + 1);
                    top = std::min(top, y), bottom = std::max(bottom, y + 1);
                }
            }
        }
        return { static_cast<float>(left), static_cast<float>(top), static_cast<float>(right - left),
            static_cast<float>(bottom - top) };
    }

    Ref<Label> label;
};

} // namespace

TEST_F(DrawnTextTest, AnArabicDialogBeginsAtTheTopRight)
{
    // "You have found 15 of the hidden things in this beautiful picture!", one word in red.
    label->SetText(ToDrawingOrder(
        "لقد وجدت <color=#00FF00>15</color> شيئًا من الأشياء <color=#FF0000>المخفية</color> في هذه الصورة الجميلة!"));
    const Rect all = Ink({ 1, 1, 1, 1 }), number = Ink({ 0, 1, 0, 1 }), word = Ink({ 1, 0, 0, 1 });
    EXPECT_LT(number.Top(), 480) << "the number stands on the upper line";
    EXPECT_GT(word.y, 470) << "the red word stands on the lower one";
    EXPECT_GE(word.Right(), all.Right()) << "and begins it";
    EXPECT_GE(all.x, 55);
    EXPECT_LE(all.Right(), 485) << "nothing leaves the frame";
}

TEST_F(DrawnTextTest, LettersAreDrawnForThePixelsTheyCover)
{
    // Stems of full ink are what a blurred or stretched letter lacks.
    label->SetText("lll");
    label->SetFontSize(60);
    const Rect large = Ink({ 1, 1, 1, 1 });
    label->GetTransform().SetLocalScale({ 0.5f, 0.5f, 1 });
    label->GetRectTransform().SetAnchoredPosition({ 0.7f, 13.3f });
    const Rect small = Ink({ 1, 1, 1, 1 });
    EXPECT_NEAR(small.height, large.height / 2, 1);
    EXPECT_GT(small.height, 5);
}

TEST_F(DrawnTextTest, TheOutlineSurroundsTheLetters)
{
    label->SetText("o");
    label->SetOutline({ { 0, 0, 1, 1 }, 8 });
    const Rect letter = Ink({ 1, 1, 1, 1 }), line = Ink({ 0, 0, 1, 1 });
    EXPECT_NEAR(letter.x - line.x, 4, 1.5f);
    EXPECT_NEAR(line.Right() - letter.Right(), 4, 1.5f);
    EXPECT_NEAR(letter.y - line.y, 4, 1.5f);
}

} // namespace engine::test
