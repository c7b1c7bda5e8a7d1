#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// Labels draw the letters of a text from left to right, as they are stored, and
/// never reorder them. Texts written from right to left are therefore turned
/// round beforehand, here: each line's last letter comes first, while numbers,
/// Latin words, placeholders ("{0}", "#0#"), "[images]" and tags stay intact, and
/// pairs of tags stay around the same words. Marks come before their letter, as
/// in any plainly reversed text. Joining the letters is the label's business.
std::string ToDrawingOrder(std::string_view text);

/// What somebody types, in either direction or mixed: the letters as a label
/// draws them, with each one's place in the typed text. No tags, no placeholders.
struct TypedOrder {
    std::u32string letters;
    std::vector<int> typedPlace;
    std::vector<bool> runsLeft; ///< whether reading goes from right to left at this letter
};
TypedOrder ToDrawingOrder(std::u32string_view typed);

} // namespace engine
