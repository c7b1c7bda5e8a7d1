#pragma once

#include "engine/text/TextLayout.h"
#include "engine/ui/Graphic.h"

#include <optional>

namespace engine {

enum class TextAlignment { Left, Center, Right };
enum class TextPlace { Top, Middle, Bottom };

/// A line around letters.
struct TextOutline {
    static void Describe(Type<TextOutline>& type);

    Color color { 0, 0, 0, 1 };
    float width = 0; ///< canvas units; 0: none

    bool operator==(const TextOutline&) const = default;
};

/// Text in a view. It draws the letters in the order in which they are stored
/// (see `ToDrawingOrder` for languages that run from right to left) and
/// understands the tags of `TextTag`.
///
/// A text is measured when somebody asks and drawn once, for the very pixels it
/// covers; both last until something changes.
class Label : public Graphic {
public:
    static void Describe(Type<Label>& type);

    const std::string& Text() const { return text; }
    void SetText(std::string value);

    /// A text style of the theme: takes over font, size, colour, outline and line
    /// spacing. What data names beside it holds over it.
    const std::string& Style() const { return style; }
    void SetStyle(std::string name);

    const std::string& FontName() const { return font; } ///< "regular", "medium", "bold", "clock"
    void SetFontName(std::string value);
    float FontSize() const { return fontSize; } ///< canvas units
    void SetFontSize(float value);
    const TextOutline& Outline() const { return outline; }
    void SetOutline(TextOutline value);
    float LineSpacing() const { return lineSpacing; } ///< 1: the font's own
    void SetLineSpacing(float value);
    TextAlignment Alignment() const { return alignment; }
    void SetAlignment(TextAlignment value);
    void SetHasTags(bool value); ///< false: tags show as written

    /// Whether lines end at the rectangle's width, or run on.
    bool Wraps() const { return wraps; }
    void SetWraps(bool value);
    /// Whether lines below the rectangle's lower edge are left out. One always shows.
    bool IsCut() const { return isCut; }
    void SetCut(bool value);

    /// Picks the largest size between both that keeps the text in the rectangle.
    bool HasBestFit() const { return bestFit; }
    void SetBestFit(bool value);
    float SmallestSize() const { return smallestSize; }
    void SetBestFitSizes(float smallest, float largest); ///< largest 0: the font size
    float ShownFontSize() const; ///< what best fit has picked, or `FontSize`

    /// For the text and font size of this moment, at once: the width on unbroken
    /// lines, the height at the rectangle's width.
    Vector2 PreferredSize() const override;
    float PreferredHeight(float width) const override;

    /// The lower left corners of the empty places that `<quad>` tags keep, in text
    /// order, in the label's own space.
    std::vector<Vector2> PlaceCorners() const;

    /// Where letters are, in the label's own space; for carets and the like.
    /// `letter` counts in the text without tags; its end is a place too.
    struct LetterPlace {
        float left = 0, right = 0, bottom = 0, top = 0;
        int line = 0;
    };
    std::vector<LetterPlace> LetterPlaces() const;

    void BuildMesh(Mesh& mesh) override;
    void OnLateUpdate() override;

private:
    /// From the label's units to pixels of the screen.
    struct PixelGrid {
        float perUnit = 1;
        Vector2 offset; ///< where the label's origin lies within a pixel

        bool IsNear(const PixelGrid& other) const;
    };
    /// One sign at its place: the pen's point on the baseline, in the label's own space.
    struct PlacedGlyph {
        const ShapedGlyph& glyph;
        const LetterStyle& style;
        Vector2 pen;
        float size;
        int line;
    };

    template <class T> void Change(T& field, T value);
    void ForgetLayout();
    const ShapedText& Shaped() const;
    LayoutWish WishFor(float size, float width) const;
    const TextLayout& Layout() const; ///< for the present rectangle
    float FindBestSize(Vector2 room) const;
    std::size_t ShownLines() const;
    float FirstTop() const; ///< y of the first line's top
    float LeftOf(const TextLayout::Line& line) const; ///< x of its pen before the first sign
    template <class Visit> void VisitGlyphs(const Visit& visit) const;
    PixelGrid FindGrid(bool isAtRest) const;
    void AddGlyph(Mesh& mesh, const PlacedGlyph& placed, bool asOutline) const;

    std::string text, style, font = "regular";
    float fontSize = 42, lineSpacing = 1, smallestSize = 10, largestSize = 0;
    TextOutline outline;
    TextAlignment alignment = TextAlignment::Center;
    TextPlace verticalAlignment = TextPlace::Middle;
    bool wraps = true, isCut = false, bestFit = false, hasTags = true;

    // Worked out on demand.
    mutable std::optional<ShapedText> shaped;
    mutable std::optional<TextLayout> layout;
    mutable Vector2 layoutRoom; // the size of the rectangle it was made for
    mutable float shownSize = 0;

    PixelGrid grid; // of the present mesh
    std::uint32_t seenPlace = 0, fittedPlace = 0; // the transform's versions
    int fittedWidth = 0; // of the screen, in pixels
    int pagesGeneration = 0;
    bool isAtRest = false;
};

} // namespace engine
