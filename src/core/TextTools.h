#pragma once

#include <initializer_list>
#include <string>

namespace vistoro {

/// The text with every such part replaced.
std::string Replace(std::string text, const std::string& part, const std::string& by);
std::string LowerCase(std::string text); ///< of Latin letters, such as names in the code
/// One line of several texts that are each ready for a label: the first one is read first,
/// also where that means from the right.
std::string Line(std::initializer_list<std::string> parts);
/// The green of words that matter, as texts write colours.
inline constexpr const char* EmphasisColor = "#009957";
std::string Coloured(const std::string& text); ///< in that green, no heavier than the rest
/// What stands out of its sentence, such as a number: green and bold.
std::string Emphasis(const std::string& text);
std::string Emphasis(int number);

} // namespace vistoro
