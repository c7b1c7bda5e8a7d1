#pragma once

#include <string>
#include <string_view>

namespace engine {

/// A text as it may stand in an address: letters and digits stay, all else is written as "%20".
std::string EscapeUrl(std::string_view text);

} // namespace engine
