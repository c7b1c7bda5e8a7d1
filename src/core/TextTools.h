#pragma once

#include <string>

namespace vistoro {

/// The text with every such part replaced.
std::string Replace(std::string text, const std::string& part, const std::string& by);
/// What stands out of its sentence, such as a number.
std::string Emphasis(const std::string& text);
std::string Emphasis(int number);

} // namespace vistoro
