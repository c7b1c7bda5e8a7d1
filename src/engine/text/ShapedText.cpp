#include "engine/text/ShapedText.h"

#include "engine/app/App.h"
#include "engine/text/FontChain.h"
#include "engine/text/FontFace.h"
#include "engine/text/Letters.h"

#include <hb.h>
#include <unicode/ubrk.h>
#include <unicode/uscript.h>
#include <unicode/utf16.h>

#include <algorithm>

namespace engine {

namespace {

/// Tools that are costly to make and serve every text.
struct ShapingTools {
    ~ShapingTools()
    {
        hb_buffer_destroy(buffer);
        ubrk_close(breaks);
    }
    hb_buffer_t* buffer = hb_buffer_create();
    UErrorCode error = U_ZERO_ERROR;
    UBreakIterator* breaks = ubrk_open(UBRK_LINE, "ja@lw=phrase", nullptr, 0, &error); // for all languages
};

bool IsHangul(char32_t letter)
{
    return letter >= 0xAC00 && letter <= 0xD7A3;
}

bool IsHiragana(char32_t letter)
{
    return letter >= U'\u3041' && letter <= U'\u3096';
}

bool IsKanjiOrKatakana(char32_t letter)
{
    return (letter >= 0x4E00 && letter <= 0x9FFF) || (letter >= 0x30A1 && letter <= 0x30FE);
}

/// ICU's phrases split words that its dictionary reads as two. Hiragana after another script goes on with
/// the word before it, and among hiragana a phrase ends with a particle or the end of a verb.
bool IsInJapanesePhrase(char32_t before, char32_t after)
{
    constexpr std::u32string_view Ends = U"はがをにへとでもてのよくいるば", NeverFirst = U"てそっょん",
                                  Prefixes = U"おご";
    if (!IsHiragana(after)) {
        return Prefixes.find(before) != Prefixes.npos;
    }
    return IsKanjiOrKatakana(before)
        || (IsHiragana(before) && (Ends.find(before) == Ends.npos || NeverFirst.find(after) != NeverFirst.npos));
}

/// Where Unicode's rules let a line begin; for Thai with a dictionary. Japanese
/// phrases and Korean words stay whole, as their readers prefer.
std::vector<bool> FindBreaks(const std::u32string& letters)
{
    std::vector<bool> mayBreak(letters.size() + 1, false);
    std::u16string units;
    std::vector<std::size_t> letterAt;
    for (std::size_t i = 0; i < letters.size(); ++i) {
        char16_t pair[U16_MAX_LENGTH];
        std::int32_t length = 0;
        U16_APPEND_UNSAFE(pair, length, letters[i]);
        units.append(pair, static_cast<std::size_t>(length));
        letterAt.resize(units.size(), i);
    }
    letterAt.push_back(letters.size());
    ShapingTools& tools = PerRun<ShapingTools>();
    UErrorCode error = U_ZERO_ERROR;
    ubrk_setText(tools.breaks, units.data(), static_cast<std::int32_t>(units.size()), &error);
    for (std::int32_t place = ubrk_next(tools.breaks); place != UBRK_DONE; place = ubrk_next(tools.breaks)) {
        const std::size_t letter = letterAt[static_cast<std::size_t>(place)];
        mayBreak[letter] = letter == letters.size()
            || !((IsHangul(letters[letter]) && IsHangul(letters[letter - 1]))
                || IsInJapanesePhrase(letters[letter - 1], letters[letter]));
    }
    return mayBreak;
}

/// Letters that are shaped together: of one font and one direction.
struct Run {
    std::size_t first = 0, end = 0;
    const FontChain::Link* link = nullptr;
    bool runsLeft = false;
};

class Shaper {
public:
    Shaper(ShapedText& shaped, std::string_view chainName)
        : shaped(shaped),
          letters(shaped.text.letters),
          usual(FontChain::Named(chainName))
    {
    }

    void ShapeAll()
    {
        if (const FontChain::Link* main = usual.Main()) {
            const Font::Face& face = main->font->GetFace();
            shaped.ascent = face.ascent;
            shaped.descent = face.descent;
            shaped.capHeight = face.capHeight;
        }
        for (std::size_t i = 0; i < letters.size();) {
            i = letters[i] == StyledText::Place ? AddPlace(i) : letters[i] == U'\n' ? i + 1 : ShapeRun(i);
        }
    }

private:
    std::size_t AddPlace(std::size_t letter)
    {
        shaped.glyphs.push_back({ 0, -1, static_cast<int>(letter), shaped.text.StyleAt(letter).widthFactor, {} });
        return letter + 1;
    }

    /// Marks of a stored text that runs left come before their letter.
    std::size_t SkipMarks(std::size_t letter) const
    {
        while (letter < letters.size() && IsCombiningMark(letters[letter])) {
            ++letter;
        }
        return letter;
    }

    const FontChain::Link* LinkFor(std::size_t first, std::size_t end)
    {
        FontChain& chain = shaped.text.StyleAt(first).isBold ? FontChain::Named("bold") : usual;
        std::u32string cluster(letters, first, end - first);
        std::stable_partition(cluster.begin(), cluster.end(), [](char32_t letter) { return !IsCombiningMark(letter); });
        return chain.For(cluster);
    }

    /// The letter at `first` with its marks, and how it is to be shaped.
    Run Cluster(std::size_t first)
    {
        const std::size_t base = SkipMarks(first);
        Run run { first, first + 1, nullptr, false };
        if (base < letters.size() && IsRightToLeftLetter(letters[base])) {
            run.runsLeft = true;
            run.end = base + 1;
        } else {
            run.end = SkipMarks(first + 1);
            // These marks may belong to a letter that runs left.
            if (run.end > first + 1 && run.end < letters.size() && IsRightToLeftLetter(letters[run.end])) {
                run.end = first + 1;
            }
        }
        run.link = LinkFor(run.first, run.end);
        return run;
    }

    std::size_t ShapeRun(std::size_t first)
    {
        Run run = Cluster(first);
        while (run.end < letters.size() && letters[run.end] != U'\n' && letters[run.end] != StyledText::Place) {
            const Run next = Cluster(run.end);
            if (next.link != run.link || next.runsLeft != run.runsLeft) {
                break;
            }
            run.end = next.end;
        }
        if (run.link != nullptr) {
            Shape(run);
        }
        return run.end;
    }

    void Shape(const Run& run)
    {
        std::u32string part(letters, run.first, run.end - run.first);
        if (run.runsLeft) {
            std::reverse(part.begin(), part.end()); // to the order in which it is read
        }
        hb_buffer_t* buffer = PerRun<ShapingTools>().buffer;
        hb_buffer_clear_contents(buffer);
        hb_buffer_add_utf32(buffer, reinterpret_cast<const std::uint32_t*>(part.data()), static_cast<int>(part.size()),
            0, static_cast<int>(part.size()));
        hb_buffer_guess_segment_properties(buffer);
        hb_buffer_set_direction(buffer, run.runsLeft ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
        const Font::Face& face = run.link->font->GetFace();
        hb_shape(face.shaping, buffer, nullptr, 0);

        unsigned int count = 0;
        const hb_glyph_info_t* signs = hb_buffer_get_glyph_infos(buffer, &count);
        const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
        const int font = UseFont(*run.link);
        const float unit = 1 / face.unitsPerSize;
        for (unsigned int i = 0; i < count; ++i) {
            const std::size_t inRun = run.runsLeft ? part.size() - 1 - signs[i].cluster : signs[i].cluster;
            const float embolden = places[i].x_advance == 0 ? 0 : run.link->embolden;
            shaped.glyphs.push_back({ signs[i].codepoint, font, static_cast<int>(run.first + inRun),
                static_cast<float>(places[i].x_advance) * unit + embolden,
                { static_cast<float>(places[i].x_offset) * unit, static_cast<float>(places[i].y_offset) * unit } });
        }
    }

    int UseFont(const FontChain::Link& link)
    {
        const auto known = std::find_if(shaped.fonts.begin(), shaped.fonts.end(),
            [&](const ShapedText::FontUse& use) { return use.font == link.font && use.embolden == link.embolden; });
        const auto index = known - shaped.fonts.begin();
        if (known == shaped.fonts.end()) {
            shaped.fonts.push_back({ link.font, link.embolden });
        }
        return static_cast<int>(index);
    }

    ShapedText& shaped;
    const std::u32string& letters;
    FontChain& usual;
};

} // namespace

ShapedText ShapedText::Make(std::string_view text, bool hasTags, std::string_view fontChain)
{
    ShapedText shaped;
    shaped.text = StyledText::Read(text, hasTags);
    std::u32string& letters = shaped.text.letters;
    std::replace(letters.begin(), letters.end(), U'\t', U' ');
    std::replace(letters.begin(), letters.end(), U'\r', U'\u200B'); // of a line break as other systems write it
    shaped.mayBreak = FindBreaks(letters);
    Shaper(shaped, fontChain).ShapeAll();
    return shaped;
}

bool ShapedText::RunsLeft(std::size_t first, std::size_t end) const
{
    int left = 0, right = 0;
    for (std::size_t i = first; i < end; ++i) {
        left += IsRightToLeftLetter(text.letters[i]);
        right += IsLeftToRightLetter(text.letters[i]);
    }
    return left > 0 && left >= right;
}

} // namespace engine
