#include "engine/text/TextLayout.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

constexpr float Tolerance = 0.05f; // a label as wide as its text keeps it on one line

class LineBreaker {
public:
    LineBreaker(const ShapedText& shaped, const LayoutWish& wish, TextLayout& layout)
        : shaped(shaped),
          letters(shaped.text.letters),
          wish(wish),
          room(wish.width),
          layout(layout)
    {
        ends.reserve(shaped.glyphs.size() + 1);
        ends.push_back(0);
        for (const ShapedGlyph& glyph : shaped.glyphs) {
            const auto letter = static_cast<std::size_t>(glyph.letter);
            ends.push_back(ends.back() + glyph.advance * TextLayout::SizeAt(shaped, letter, wish));
        }
    }

    void BreakAll()
    {
        std::size_t glyph = 0;
        for (std::size_t first = 0; first <= letters.size();) {
            const std::size_t end = std::min(letters.find(U'\n', first), letters.size());
            std::size_t endGlyph = glyph;
            while (endGlyph < shaped.glyphs.size() && static_cast<std::size_t>(shaped.glyphs[endGlyph].letter) < end) {
                ++endGlyph;
            }
            room = wish.width;
            if (room <= 0 || Width(glyph, endGlyph) <= room + Tolerance) {
                AddLine(glyph, endGlyph, first, end);
            } else {
                if (wish.isBalanced) {
                    room = NarrowestRoom(glyph, endGlyph, first, end);
                }
                Fill(glyph, endGlyph, first, end);
            }
            glyph = endGlyph;
            first = end + 1;
        }
    }

private:
    std::size_t LetterOf(std::size_t glyph) const { return static_cast<std::size_t>(shaped.glyphs[glyph].letter); }
    bool IsSpace(std::size_t glyph) const { return letters[LetterOf(glyph)] == U' '; }
    /// Where a word that is longer than a line is broken rather than between two letters.
    bool IsNoBreakSpace(std::size_t glyph) const { return letters[LetterOf(glyph)] == U'\u00A0'; }
    /// A line cannot begin in the middle of a letter with marks.
    bool BeginsLetter(std::size_t glyph) const { return LetterOf(glyph) != LetterOf(glyph - 1); }

    /// Without the spaces at both ends.
    float Width(std::size_t first, std::size_t end) const
    {
        Trim(first, end);
        return ends[end] - ends[first];
    }
    void Trim(std::size_t& first, std::size_t& end) const
    {
        while (end > first && IsSpace(end - 1)) {
            --end;
        }
        while (first < end && IsSpace(first)) {
            ++first;
        }
    }

    void Fill(std::size_t first, std::size_t end, std::size_t firstLetter, std::size_t endLetter)
    {
        if (shaped.RunsLeft(firstLetter, endLetter)) {
            FillFromEnd(first, end, firstLetter, endLetter);
        } else {
            FillFromStart(first, end, firstLetter, endLetter);
        }
    }

    /// The least width that needs no more lines than the whole one.
    float NarrowestRoom(std::size_t first, std::size_t end, std::size_t firstLetter, std::size_t endLetter)
    {
        const TextLayout before = layout;
        const auto linesWithin = [&](float width) {
            room = width;
            layout = {};
            Fill(first, end, firstLetter, endLetter);
            return layout.hasBrokenWord ? std::string::npos : layout.lines.size();
        };
        const std::size_t lines = linesWithin(wish.width);
        float low = Width(first, end) / static_cast<float>(lines), high = wish.width;
        while (lines != std::string::npos && high - low > wish.size / 4) {
            const float middle = (low + high) / 2;
            (linesWithin(middle) == lines ? high : low) = middle;
        }
        layout = before;
        return high;
    }

    void FillFromStart(std::size_t first, std::size_t end, std::size_t firstLetter, std::size_t endLetter)
    {
        std::size_t lastBreak = first, lastResort = first;
        for (std::size_t i = first + 1; i < end; ++i) {
            if (shaped.mayBreak[LetterOf(i)] && BeginsLetter(i)) {
                lastBreak = i;
            }
            if (IsNoBreakSpace(i - 1)) {
                lastResort = i;
            }
            if (IsSpace(i) || Width(first, i + 1) <= room + Tolerance) {
                continue;
            }
            std::size_t next = lastBreak;
            if (next == first) { // one long word
                layout.hasBrokenWord = true;
                for (next = lastResort > first ? lastResort : i; next > first && !BeginsLetter(next);) {
                    --next;
                }
                if (next == first) {
                    continue;
                }
            }
            AddLine(first, next, firstLetter, LetterOf(next));
            first = lastBreak = lastResort = next;
            firstLetter = LetterOf(next);
        }
        AddLine(first, end, firstLetter, endLetter);
    }

    /// The sentence begins at the stored end, so that is what the top line gets.
    void FillFromEnd(std::size_t first, std::size_t end, std::size_t firstLetter, std::size_t endLetter)
    {
        std::size_t lastBreak = end, lastResort = end;
        for (std::size_t i = end - 1; i > first;) {
            --i;
            if (IsSpace(i) && !IsSpace(i + 1)) {
                lastBreak = i + 1;
            }
            if (IsNoBreakSpace(i)) {
                lastResort = i + 1;
            }
            if (IsSpace(i) || Width(i, end) <= room + Tolerance) {
                continue;
            }
            std::size_t next = lastBreak;
            if (next == end) {
                layout.hasBrokenWord = true;
                for (next = lastResort < end ? lastResort : i + 1; next < end && !BeginsLetter(next);) {
                    ++next;
                }
                if (next == end) {
                    continue;
                }
            }
            AddLine(next, end, LetterOf(next), endLetter);
            end = lastBreak = lastResort = next;
            endLetter = LetterOf(next);
        }
        AddLine(first, end, firstLetter, endLetter);
    }

    void AddLine(std::size_t firstGlyph, std::size_t endGlyph, std::size_t firstLetter, std::size_t endLetter)
    {
        // The tallest letter decides; an image beside the letters is centred on their height.
        float size = firstGlyph == endGlyph ? wish.size : 0;
        float above = 0, below = 0;
        for (std::size_t i = firstGlyph; i < endGlyph; ++i) {
            const float own = TextLayout::SizeAt(shaped, LetterOf(i), wish);
            if (shaped.glyphs[i].font >= 0) {
                size = std::max(size, own);
            } else {
                const float middle = shaped.capHeight * wish.size / 2;
                above = std::max(above, own / 2 + middle);
                below = std::max(below, own / 2 - middle);
            }
        }
        size = size == 0 ? wish.size : size;
        // Whole units, so that n lines are exactly n times as high as one.
        const float letterHeight = std::ceil(size * (shaped.ascent + shaped.descent) - Tolerance);
        const float extraAbove = std::ceil(std::max(0.0f, above - size * shaped.ascent));
        const float extraBelow = std::ceil(std::max(0.0f, below - size * shaped.descent));

        TextLayout::Line line { firstGlyph, endGlyph, firstLetter, endLetter };
        line.height = letterHeight + extraAbove + extraBelow;
        line.top = layout.lines.empty() ? 0 : layout.size.y + line.height * (wish.lineSpacing - 1);
        line.baseline = line.top + extraAbove + size * shaped.ascent;
        std::size_t firstSeen = firstGlyph, endSeen = endGlyph;
        Trim(firstSeen, endSeen);
        line.left = ends[firstSeen] - ends[firstGlyph];
        line.width = ends[endSeen] - ends[firstSeen];
        layout.size = { std::max(layout.size.x, line.width), line.top + line.height };
        layout.lines.push_back(line);
    }

    const ShapedText& shaped;
    const std::u32string& letters;
    const LayoutWish& wish;
    float room; // for the lines of this paragraph
    TextLayout& layout;
    std::vector<float> ends; // of each sign, as if all stood on one line
};

} // namespace

float TextLayout::SizeAt(const ShapedText& shaped, std::size_t letter, const LayoutWish& wish)
{
    const LetterStyle& style = shaped.text.StyleAt(letter);
    return style.size == 0 ? wish.size : style.widthFactor > 0 ? style.size : style.size * wish.tagScale;
}

TextLayout TextLayout::Make(const ShapedText& shaped, const LayoutWish& wish)
{
    TextLayout layout;
    LineBreaker(shaped, wish, layout).BreakAll();
    return layout;
}

} // namespace engine
