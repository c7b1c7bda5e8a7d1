#pragma once

#include <string>

namespace vistoro {

/// The text with every such part replaced.
std::string Replace(std::string text, const std::string& part, const std::string& by);
/// A number that stands out of its sentence.
std::string Emphasis(int number);

} // namespace vistoro
