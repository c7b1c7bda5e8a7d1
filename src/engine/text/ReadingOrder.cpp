#include "engine/text/ReadingOrder.h"

#include "engine/text/Letters.h"
#include "engine/text/TextTags.h"

#include <unicode/ubidi.h>
#include <unicode/utf16.h>

#include <algorithm>
#include <memory>
#include <optional>

namespace engine {

namespace {

struct Place {
    int letter = 0; ///< index into the text as it is read
    bool runsLeft = false;
};

/// The letters of one line from left to right, by the rules of Unicode.
std::vector<Place> Arrange(std::u32string_view line, UBiDiLevel direction)
{
    std::u16string units;
    std::vector<int> letterOf;
    for (std::size_t i = 0; i < line.size(); ++i) {
        char16_t pair[U16_MAX_LENGTH];
        std::int32_t length = 0;
        U16_APPEND_UNSAFE(pair, length, line[i]);
        units.append(pair, static_cast<std::size_t>(length));
        letterOf.insert(letterOf.end(), static_cast<std::size_t>(length), static_cast<int>(i));
    }
    std::vector<Place> places;
    if (line.empty()) {
        return places;
    }
    const std::unique_ptr<UBiDi, decltype(&ubidi_close)> order(ubidi_open(), ubidi_close);
    UErrorCode error = U_ZERO_ERROR;
    ubidi_setPara(order.get(), units.data(), static_cast<std::int32_t>(units.size()), direction, nullptr, &error);
    const std::int32_t runs = ubidi_countRuns(order.get(), &error);
    for (std::int32_t run = 0; run < runs; ++run) {
        std::int32_t start = 0, length = 0;
        const bool runsLeft = ubidi_getVisualRun(order.get(), run, &start, &length) == UBIDI_RTL;
        for (std::int32_t i = 0; i < length; ++i) {
            const int letter = letterOf[runsLeft ? start + length - 1 - i : start + i];
            if (places.empty() || places.back().letter != letter) { // once for both halves of a pair
                places.push_back({ letter, runsLeft });
            }
        }
    }
    return places;
}

/// A bracket opens towards the text it belongs to.
char32_t Turned(char32_t letter, bool runsLeft)
{
    return runsLeft ? static_cast<char32_t>(u_charMirror(static_cast<UChar32>(letter))) : letter;
}

/// A piece of text that keeps its inner order: a letter, a placeholder, an image.
struct Piece {
    std::u32string text;
    char32_t standIn; ///< the letter whose rules it follows
    std::vector<int> tags; ///< the open ones, by number, the outermost first
};

struct OpenTag {
    TextTag::Kind kind;
    std::u32string opening;
    std::u32string_view Closing() const
    {
        return kind == TextTag::Kind::Bold ? U"</b>" : kind == TextTag::Kind::Color ? U"</color>" : U"</size>";
    }
};

/// How many letters the placeholder at the beginning of the text has; 0: there is none.
std::size_t PlaceholderLength(std::u32string_view text)
{
    constexpr std::size_t Longest = 40;
    if (text[0] == U'{' || text[0] == U'[') {
        const auto end = text.substr(0, Longest).find(text[0] == U'{' ? U'}' : U']');
        return end == std::u32string_view::npos ? 0 : end + 1;
    }
    if (text[0] == U'#') { // "#0#", "#0/0#"
        const auto end = text.substr(0, Longest).find_first_not_of(U"0123456789/", 1);
        return end == std::u32string_view::npos || end == 1 || text[end] != U'#' ? 0 : end + 1;
    }
    return 0;
}

class Turner {
public:
    std::u32string Turn(std::u32string_view text)
    {
        while (!text.empty()) {
            text.remove_prefix(ReadNext(text));
        }
        EndLine();
        return std::move(result);
    }

private:
    std::size_t ReadNext(std::u32string_view text)
    {
        if (text[0] == U'\n') {
            EndLine();
            result += U'\n';
            return 1;
        }
        if (const auto tag = ReadTag(text)) {
            if (ReadTagHere(*tag, text.substr(0, tag->length))) {
                return tag->length;
            }
        }
        const std::size_t length = PlaceholderLength(text);
        if (length == 0) {
            line.push_back({ std::u32string(text.substr(0, 1)), text[0], open });
            return 1;
        }
        const std::u32string_view placeholder = text.substr(0, length);
        if (placeholder.ends_with(U"_start}") || placeholder.ends_with(U"_end}")) {
            // What will stand here begins or ends something, perhaps a line: the parts keep their order.
            EndLine();
            result += placeholder;
        } else {
            // Placeholders follow the rules of a number, images those of a sign.
            line.push_back({ std::u32string(placeholder), text[0] == U'[' ? StyledText::Place : U'0', open });
        }
        return length;
    }

    bool ReadTagHere(const TextTag& tag, std::u32string_view source)
    {
        if (tag.kind == TextTag::Kind::Place) {
            line.push_back({ std::u32string(source), StyledText::Place, open });
            return true;
        }
        if (!tag.closes) {
            open.push_back(static_cast<int>(tags.size()));
            tags.push_back({ tag.kind, std::u32string(source) });
            return true;
        }
        const auto opening =
            std::find_if(open.rbegin(), open.rend(), [&](int number) { return tags[number].kind == tag.kind; });
        if (opening == open.rend()) {
            return false;
        }
        open.erase(std::next(opening).base());
        return true;
    }

    void EndLine()
    {
        std::u32string standIns;
        for (const Piece& piece : line) {
            standIns += piece.standIn;
        }
        // A line without any such letter is a Latin one, or a mere placeholder.
        const bool runsLeft = std::any_of(standIns.begin(), standIns.end(), IsRightToLeftLetter);
        for (const Place& place : Arrange(standIns, runsLeft ? 1 : 0)) {
            const Piece& piece = line[place.letter];
            SwitchTags(piece.tags);
            result += piece.text.size() == 1 ? std::u32string(1, Turned(piece.text[0], place.runsLeft)) : piece.text;
        }
        SwitchTags({});
        line.clear();
    }

    /// Closes and opens what differs from the letter before.
    void SwitchTags(const std::vector<int>& next)
    {
        std::size_t common = 0;
        while (common < written.size() && common < next.size() && written[common] == next[common]) {
            ++common;
        }
        for (; written.size() > common; written.pop_back()) {
            result += tags[written.back()].Closing();
        }
        for (; written.size() < next.size(); written.push_back(next[written.size()])) {
            result += tags[next[written.size()]].opening;
        }
    }

    std::u32string result;
    std::vector<Piece> line;
    std::vector<OpenTag> tags; // all so far
    std::vector<int> open, written; // where reading and writing are
};

} // namespace

std::string ToDrawingOrder(std::string_view text)
{
    return FromLetters(Turner().Turn(ToLetters(text)));
}

TypedOrder ToDrawingOrder(std::u32string_view typed)
{
    TypedOrder order;
    for (std::size_t start = 0; start <= typed.size();) {
        const std::size_t end = std::min(typed.find(U'\n', start), typed.size());
        for (const Place& place : Arrange(typed.substr(start, end - start), UBIDI_DEFAULT_LTR)) {
            const std::size_t letter = start + static_cast<std::size_t>(place.letter);
            order.letters += Turned(typed[letter], place.runsLeft);
            order.typedPlace.push_back(static_cast<int>(letter));
            order.runsLeft.push_back(place.runsLeft);
        }
        if (end < typed.size()) {
            order.letters += U'\n';
            order.typedPlace.push_back(static_cast<int>(end));
            order.runsLeft.push_back(false);
        }
        start = end + 1;
    }
    return order;
}

} // namespace engine
